import { createMemoryStorage } from "@testing/memoryStorage";
import { afterEach, beforeEach, expect, test, vi } from "vitest";

// Build settings are read when the modules load, and another test may have loaded them.
beforeEach(() => {
  vi.resetModules();
});

afterEach(() => {
  vi.unstubAllEnvs();
  vi.resetModules();
});

test("the site of one run is asked first in the next, and diagnostics tell why", async () => {
  vi.stubEnv("EXPO_PUBLIC_PRIMARY_API", "https://api.one.example");
  vi.stubEnv("EXPO_PUBLIC_FALLBACK_API", "https://api.two.example");
  const { resolveAppSite } = await import("./appSite");
  const storage = createMemoryStorage();
  const lines: string[] = [];
  const start = () =>
    resolveAppSite(
      { envName: "prod", isDev: false, mockBase: "" },
      {
        storage,
        hints: { languages: ["de-DE"], utcOffsetMinutes: 60 },
        probe: async ({ id }) => (id === "primary" ? { ok: true, country: "DE" } : { ok: true }),
        log: (line) => lines.push(line),
      },
    );
  expect((await start()).apiBase).toBe("https://api.one.example");
  expect((await start()).authEnv.workbenchBase).toBe("https://api.one.example");
  expect(lines).toEqual([
    "[site] 备用站点 /healthz 没返回地区（X-WB-Country），按无线索回主站点",
    "[site] api.one.example（probe，地区 DE；fallback=ok，primary=ok/DE）",
    "[site] api.one.example（probe，地区 DE；primary=ok/DE）",
  ]);
});
