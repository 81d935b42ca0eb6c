import { expect, test } from "vitest";
import { keepToInstallation } from "./ownInstallation";

const REFRESH = "wb.auth.gateway-refresh.prod";
const SIGNED_IN = { "wb.device.id": "phone-1", [REFRESH]: "rt", __clerk_client_jwt: "jwt" };

test.each([
  ["an update keeps everything, under the new rule", {}, SIGNED_IN, Object.keys(SIGNED_IN)],
  ["the next start touches nothing", { "wb.installed": "today" }, SIGNED_IN, []],
  ["another installation's entries go, Clerk's too", { "wb.installed": "in May" }, {}, []],
])("%s", async (_what, noted, left, rewritten) => {
  const entries = new Map<string, string>(Object.entries({ ...SIGNED_IN, ...noted }));
  const anew: string[] = [];
  await keepToInstallation(
    {
      get: async (key) => entries.get(key) ?? null,
      async set(key, text) {
        if (!entries.has(key)) anew.push(key);
        entries.set(key, text);
      },
      async delete(key) {
        entries.delete(key);
      },
    },
    "today",
  );
  expect(Object.fromEntries(entries)).toEqual({ ...left, "wb.installed": "today" });
  expect(anew.filter((key) => key !== "wb.installed").sort()).toEqual([...rewritten].sort());
});
