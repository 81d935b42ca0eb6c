/*
 * Builds what the account of the busy scenario owns besides its projects and sessions: schedules,
 * machines, repositories, usage, commits and model sources. The times made here are counted from
 * the `now` that is passed in, so the data looks recent whenever the service starts. The tables
 * above hold plain counts and amounts, and `busyHoldings` turns them into dated entries.
 */
import type { Holdings } from "../accounts/holdings";
import { printedPoster } from "../attachments/samplePictures";
import { isoTime } from "../clock";
import { busyMachines } from "./machines";
import { busyRepos } from "./repos";
import { PRINTED_POSTER, swapReminder } from "./stories/seedSwap";

const HOUR = 60 * 60_000;
const WEEK = 7 * 24 * HOUR;

/** Commits of each of the last twelve weeks, oldest first. */
const COMMITS: Readonly<Record<string, readonly number[]>> = {
  prj_seeds: [1, 2, 1, 3, 3, 2, 4, 5, 3, 4, 6, 7],
  prj_tides: [6, 5, 8, 4, 3, 4, 2, 2, 4, 3, 3, 2],
  prj_cookbook: [0, 0, 1, 4, 6, 2, 0, 1, 3, 5, 2, 4],
  prj_choir: [0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 2],
  prj_newsletter: [2, 0, 2, 0, 2, 0, 2, 0, 2, 0, 2, 1],
  prj_benches: [0, 0, 0, 0, 0, 0, 0, 1, 2, 6, 9, 12],
  prj_books: [3, 4, 2, 1, 0, 0, 0, 0, 0, 0, 1, 1],
};

const MODEL_SOURCES: Holdings["modelSources"] = [
  {
    source: "user_subscription",
    source_ref: "sub_claude",
    provider: "claude",
    vendor: "anthropic",
    plan_label: "Pro",
    account_hint: "mara@example.com",
  },
  {
    source: "user_subscription",
    source_ref: "sub_chatgpt",
    provider: "chatgpt",
    vendor: "openai",
    label: "ChatGPT at work",
    plan_label: "Team",
  },
  {
    source: "user_api_key",
    source_ref: "key_studio",
    vendor: "anthropic",
    label: "Studio key",
    account_hint: "…4f2a",
  },
];

/**
 * Turns weekly counts into single moments. A week with 0 yields an empty list, so the division by
 * `count` is never reached for it.
 */
const spread = (counts: readonly number[], now: number) =>
  counts.flatMap((count, week) =>
    Array.from({ length: count }, (_, commit) => {
      // The last count belongs to the week that ends at `now`. With twelve counts, the first one's
      // week ended eleven weeks ago.
      const weekEnd = now - (counts.length - 1 - week) * WEEK;
      // The half step centres each commit in its share of the week: two commits fall 1.75 and 5.25
      // days before the week's end, so none lies on the border or in the future. Within a week the
      // newest comes first.
      return weekEnd - ((commit + 0.5) * WEEK) / count;
    }),
  );

/** Four models that share a day's work as 600, 300, 60 and 40. */
const usageAt = (at: number, scale: number): Holdings["usage"] => [
  {
    at,
    model: "gpt-6",
    input_tokens: 90 * scale,
    output_tokens: 60 * scale,
    cache_read_tokens: 450 * scale,
  },
  { at, model: "claude-sonnet-5", input_tokens: 200 * scale, output_tokens: 100 * scale },
  { at, model: "gemini-3-pro", input_tokens: 50 * scale, output_tokens: 10 * scale },
  { at, model: "deepseek-v4", input_tokens: 30 * scale, output_tokens: 10 * scale },
];

function nextMondayAtNine(now: number): number {
  const day = new Date(now);
  day.setHours(9, 0, 0, 0);
  // The comparison is strict about the present: on a Monday at 8:00 the same day is kept, but at
  // 9:00 sharp it moves on a week. Stepping by calendar day rather than by 24 hours keeps the
  // local time at nine when the clocks change.
  while (day.getDay() !== 1 || day.getTime() <= now) day.setDate(day.getDate() + 1);
  return day.getTime();
}

/** What somebody with a full life has besides projects and sessions. */
export function busyHoldings(now: number): Partial<Holdings> {
  // The reminder's own fields are spread first, so that the status, `enabled: false` and the next
  // run below win over them. One unit of usage scale is 1000 tokens across the four models, which
  // makes 9 million for a day ago and 18.4 million for now.
  return {
    schedules: [
      { task_id: "sch_tides", name: "Fetch tomorrow’s tides", enabled: true, cron: "0 5 * * *" },
      { task_id: "sch_links", name: "Look for dead links", enabled: true, cron: "0 9 * * 1-5" },
      { task_id: "sch_frost", name: "Warn of frost", enabled: false, cron: "0 18 * * *" },
      {
        ...swapReminder,
        session_id: "ses_swap",
        status: "pending_confirm",
        enabled: false,
        next_run_at: isoTime(nextMondayAtNine(now)),
      },
    ],
    machines: busyMachines(now),
    grants: [
      { connector_ref: "con_github_old", provider: "github", status: "revoked" },
      { connector_ref: "con_github", provider: "github", status: "active" },
    ],
    repos: busyRepos,
    plus: "active",
    quota: { enabled: true, state: "ok", status: "active" },
    usage: [...usageAt(now - 24 * HOUR, 9_000), ...usageAt(now, 18_400)],
    commits: Object.fromEntries(
      Object.entries(COMMITS).map(([project, counts]) => [project, spread(counts, now)]),
    ),
    replicas: { prj_reading_room: ["mch_desk"], prj_seeds: ["mch_desk", "mch_shed"] },
    modelSources: MODEL_SOURCES,
    files: { prj_seeds: { [PRINTED_POSTER]: printedPoster.ref } },
    lastChoice: {
      harness: "claude_code",
      model: "claude-sonnet-5",
      reasoning_effort: "medium",
      credential_source: "managed_quota_key",
    },
  };
}
