import { mara } from "../accounts/people";
import { DAY } from "../clock";
import type { LocalService } from "../localService";
import { priced, type Use } from "./usage";

type Task = Pick<Use, "model" | "session_id" | "credential_class" | "provider" | "source"> & {
  /** Days ago, the first and the last of them. */
  days: readonly [from: number, to: number];
  /** Thousands of tokens on an ordinary day. */
  scale: number;
};

/** Fourteen months of work. Some of it was done in sessions that are no longer there. */
const TASKS: readonly Task[] = [
  { days: [425, 330], scale: 900, model: "claude-sonnet-5", session_id: "ses_first_steps" },
  { days: [352, 240], scale: 1400, model: "gpt-6", session_id: "ses_books" },
  {
    days: [260, 120],
    scale: 2100,
    model: "claude-opus-5",
    session_id: "ses_old_minutes",
    credential_class: "subscription",
    provider: "claude",
  },
  { days: [150, 41], scale: 700, model: "claude-sonnet-5", session_id: "ses_minutes" },
  {
    days: [118, 20],
    scale: 520,
    model: "claude-sonnet-5",
    session_id: "ses_newsletter",
    source: "schedule",
    credential_class: "byok",
  },
  // A model of the studio's own, whose price the service doesn't know.
  {
    days: [33, 4],
    scale: 310,
    model: "studio-labels-2",
    session_id: "ses_packets",
    credential_class: "byok",
  },
  {
    days: [27, 2],
    scale: 1250,
    model: "gpt-6",
    session_id: "ses_reading_room",
    credential_class: "subscription",
    provider: "chatgpt",
  },
  { days: [12, 2], scale: 1900, model: "claude-sonnet-5", session_id: "ses_seeds" },
];

/** A week in four is a busy one. Mara rests every sixth day, and was away for two weeks in autumn. */
function paceOf(daysAgo: number): number {
  if (daysAgo % 6 === 5 || (daysAgo >= 70 && daysAgo < 84)) return 0;
  const ups = [1, 0.6, 1.3, 0.8, 1.7][daysAgo % 5] ?? 1;
  return Math.floor(daysAgo / 7) % 4 === 1 ? ups * 2.5 : ups;
}

/** Four models that share a day's work as 600, 300, 60 and 40, what they had in their caches included. */
const dayOfWork = (at: number, scale: number): Use[] => [
  {
    at,
    session_id: "ses_seeds",
    model: "gpt-6",
    input_tokens: 90 * scale,
    output_tokens: 60 * scale,
    cache_read_tokens: 450 * scale,
  },
  {
    at,
    session_id: "ses_tides",
    model: "claude-sonnet-5",
    credential_class: "subscription",
    provider: "claude",
    input_tokens: 200 * scale,
    output_tokens: 100 * scale,
  },
  {
    at,
    session_id: "ses_search",
    model: "gemini-3-pro",
    input_tokens: 50 * scale,
    output_tokens: 10 * scale,
  },
  {
    at,
    session_id: "ses_invoices",
    model: "deepseek-v4",
    credential_class: "byok",
    input_tokens: 30 * scale,
    output_tokens: 10 * scale,
  },
];

export function seedBusyUsage({ usage, clock }: LocalService): void {
  const now = clock.wall();
  const past = TASKS.flatMap(({ days: [from, to], scale, ...task }) =>
    Array.from({ length: from - to + 1 }, (_, index): Use => {
      const daysAgo = from - index;
      const tokens = Math.round(scale * paceOf(daysAgo)) * 1000;
      return {
        ...task,
        at: now - daysAgo * DAY,
        input_tokens: tokens * 0.8,
        output_tokens: tokens * 0.2,
      };
    }).filter(({ input_tokens }) => input_tokens),
  );
  const lately = [...dayOfWork(now - DAY, 9_000), ...dayOfWork(now, 18_400)];
  usage.of(mara.user_id).add(...[...past, ...lately].map(priced));
}
