import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { fieldsOf } from "@/core/contract/outsideData";
import { loadUsage } from "./usageData";
import { RANGES } from "./usageDays";
import type { UsageCounts } from "./usageRows";

const MARA = "usr_mara";

function start() {
  const { service, runtime, auth, clock } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ baseUrl: LOCAL_BASE_URL, runtime, auth });
  return {
    service,
    clock,
    load: (range: (typeof RANGES)[number]) => loadUsage(api, range, clock.wall()),
  };
}

const tokensOf = (counts: readonly UsageCounts[]) =>
  counts.reduce((sum, { tokens }) => sum + tokens, 0);

test("in each range the days, sources, models and sessions add up to the same", async () => {
  const { load } = start();
  let shorter = 0;
  for (const range of RANGES) {
    const { days, sources, models, sessions } = await load(range);
    const tokens = tokensOf(days);
    expect(days).toHaveLength(range);
    expect([sources, models, sessions].map(tokensOf)).toEqual([tokens, tokens, tokens]);
    expect(tokens).toBeGreaterThan(shorter);
    shorter = tokens;
  }
});

test("a turn that has just ended is among today’s", async () => {
  const { service, clock, load } = start();
  const before = await load(7);
  const session = service.sessions.get(MARA, "ses_cat");
  service.agent.send(session, { text: "Write that down" });
  await clock.advance(60_000);
  expect(session.state).toBe("idle");
  const { usage } = fieldsOf(session.log.after(0).at(-1)?.payload);
  const { input_tokens, output_tokens } = fieldsOf(usage);
  const used = Number(input_tokens) + Number(output_tokens);
  expect(used).toBeGreaterThan(0);
  const after = await load(7);
  expect(tokensOf(after.days.slice(-1)) - tokensOf(before.days.slice(-1))).toBe(used);
  expect(after.sessions.find(({ key }) => key === "ses_cat")).toMatchObject({ tokens: used });
});

test("an account without a past has its days, and “all time” begins with the first usage", async () => {
  const { service, clock, load } = start();
  service.usage.of(MARA).all = [];
  expect((await load(365)).days).toHaveLength(365);
  const at = clock.wall() - 40 * 24 * 60 * 60_000;
  service.usage.of(MARA).add({ at, model: "gpt-6", input_tokens: 1 });
  expect((await load(365)).days).toHaveLength(41);
  expect((await load(90)).days).toHaveLength(90);
});
