import { expect, test } from "vitest";
import { keepToInstallation } from "./ownInstallation";

const REFRESH = "wb.auth.gateway-refresh.prod";
const SIGNED_IN = { "wb.device.id": "phone-1", [REFRESH]: "rt", __clerk_client_jwt: "jwt" };

/** An iPhone's secure store. The app ends after the given number of changes to it. */
function secureStore(held: Record<string, string>) {
  const entries = new Map(Object.entries(held));
  const anew = new Set<string>();
  let changesLeft = Number.POSITIVE_INFINITY;
  const change = () => {
    if (changesLeft === 0) throw new Error("The app has ended");
    changesLeft -= 1;
  };
  return {
    entries,
    anew,
    endAfter(changes: number) {
      changesLeft = changes;
    },
    get: async (key: string) => entries.get(key) ?? null,
    async set(key: string, text: string) {
      change();
      if (!entries.has(key)) anew.add(key);
      entries.set(key, text);
    },
    async delete(key: string) {
      change();
      entries.delete(key);
    },
  };
}

test.each([
  ["an update keeps everything, under the new rule", {}, SIGNED_IN, Object.keys(SIGNED_IN)],
  ["the next start touches nothing", { "wb.installed": "today" }, SIGNED_IN, []],
  ["another installation's entries go, Clerk's too", { "wb.installed": "in May" }, {}, []],
])("%s", async (_what, noted, left, rewritten) => {
  const store = secureStore({ ...SIGNED_IN, ...noted });
  await keepToInstallation(store, "today");
  expect(Object.fromEntries(store.entries)).toEqual({ ...left, "wb.installed": "today" });
  expect(Object.keys(SIGNED_IN).filter((key) => store.anew.has(key))).toEqual(rewritten);
});

test("an app that ends in the middle of an update's first start loses nothing", async () => {
  for (let changes = 0, ended = true; ended; changes += 1) {
    const store = secureStore(SIGNED_IN);
    store.endAfter(changes);
    ended = await keepToInstallation(store, "today").then(
      () => false,
      () => true,
    );
    store.endAfter(Number.POSITIVE_INFINITY);
    await keepToInstallation(store, "today");
    expect(Object.fromEntries(store.entries)).toEqual({ ...SIGNED_IN, "wb.installed": "today" });
  }
});
