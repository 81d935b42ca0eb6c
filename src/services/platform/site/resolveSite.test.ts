import { expect, test } from "vitest";
import type { Site, SiteId } from "@/config/sites";
import { resolveSite } from "./resolveSite";

const siteOf = (id: SiteId): Site => ({
  id,
  apiBase: `https://${id}.example`,
  gatewayBase: "",
  consoleBase: "",
  clerkPublishableKey: "",
});
const sites = { primary: siteOf("primary"), fallback: siteOf("fallback") };

/** Hint or remembered site; what each site answers, in the order in which they are asked; the outcome. */
test.each([
  ["", "fallback=timeout primary=ok", "primary, probe"],
  ["", "fallback=timeout primary=timeout", "fallback, unreachable"],
  ["", "fallback=ok/CN", "fallback, geo"],
  ["", "fallback=ok/US primary=ok", "primary, geo"],
  ["", "fallback=ok/US primary=timeout", "fallback, geo"],
  ["", "fallback=ok primary=ok", "primary, probe"],
  ["", "fallback=ok primary=ok/CN", "fallback, probe"],
  ["in China", "fallback=ok", "fallback, probe"],
  ["in China", "fallback=timeout primary=ok", "primary, probe"],
  ["fallback", "fallback=ok/US primary=ok", "primary, geo"],
  ["fallback", "fallback=timeout primary=timeout", "fallback, unreachable"],
  ["primary", "primary=ok", "primary, probe"],
  ["primary", "primary=ok/CN fallback=ok/CN", "fallback, geo"],
  ["primary", "primary=ok/CN fallback=ok/US", "primary, geo"],
  ["primary", "primary=ok/CN fallback=timeout", "primary, probe"],
  ["primary", "primary=timeout fallback=ok/US", "fallback, probe"],
  ["primary", "primary=timeout fallback=timeout", "primary, unreachable"],
])("%s | %s | %s", async (known, answers, outcome) => {
  const saved: string[] = [];
  const { site, reason, trace } = await resolveSite({
    sites,
    mainland: known === "in China",
    now: () => 0,
    memory: {
      load: async () => (known === "primary" || known === "fallback" ? known : undefined),
      save: async (id) => {
        saved.push(id);
      },
    },
    probe: async ({ id }) => {
      const answer = answers.match(new RegExp(`${id}=(\\w+)/?(\\w*)`));
      const [, state = "not expected", country] = answer ?? [];
      return state === "ok"
        ? { ok: true, country: country || undefined }
        : { ok: false, error: state };
    },
  });
  expect(`${site.id}, ${reason}`).toBe(outcome);
  expect(trace.join(" ")).toBe(answers);
  // A site that nobody could reach must not be remembered.
  expect(saved).toEqual(reason === "unreachable" ? [] : [site.id]);
});

test("a memory that fails does not keep the app from starting", async () => {
  const broken = () => Promise.reject(new Error("disk"));
  const { site } = await resolveSite({
    sites,
    mainland: false,
    now: () => 0,
    memory: { load: broken, save: broken },
    probe: async () => ({ ok: true }),
  });
  expect(site.id).toBe("primary");
});
