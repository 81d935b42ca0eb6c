/*
 * Builds the desk's command log by repeating one fixed round of operations. Position in the
 * repeated list decides a record's id and start time, so the same `now` gives the same log, newest
 * first.
 */
import type { ExecRecord } from "@/core/contract/machine";
import { HOUR, isoTime, MINUTE } from "../clock";

type Told = Omit<ExecRecord, "record_id" | "started_at">;

const SEEDS = "~/projects/seed-library";
const TIDES = "~/projects/tide-clock";

/**
 * Passing `fields` replaces the whole default, exit code included: a timeout given as a bare
 * result has no `exit_code`, not 0.
 */
const exec = (
  summary: string,
  cwd: string,
  fields: Told = { result: "ok", exit_code: 0 },
): Told => ({
  op: "exec",
  summary,
  cwd,
  ...fields,
});

/** A morning at the desk, with every way that a command can end. */
const ROUND: readonly Told[] = [
  exec("git status --short", SEEDS),
  { op: "read", summary: "data/jars.csv", result: "ok", cwd: SEEDS },
  exec("python3 tools/check_names.py --strict", SEEDS, { result: "failed", exit_code: 2 }),
  { op: "write", summary: "site/names.json", result: "ok", cwd: SEEDS },
  exec(
    "npx imagemin 'photos/**/*.{jpg,png}' --out-dir=site/photos --plugin=mozjpeg --plugin=pngquant",
    SEEDS,
    { result: "timeout" },
  ),
  exec("cat ~/.ssh/config", "~", { result: "denied" }),
  exec("python3 fetch_tides.py --station harbour --days 14", TIDES),
  { op: "edit", summary: "clock/hands.py", result: "ok", cwd: TIDES },
  exec("pytest -q", TIDES, { result: "interrupted" }),
  exec("make flash", TIDES, { result: "cancelled" }),
  { op: "read", summary: "说明/潮汐表.md", result: "ok", cwd: "~/文档/潮汐钟" },
  { op: "list", summary: "", result: "ok", cwd: "~/projects" },
  exec("git push", TIDES),
];

/**
 * The round has 13 entries, so ten rounds make the 130 records that the paging test counts on.
 */
const ROUNDS = 10;

/** 130 records, the newest of a command that still runs. */
export function deskRecords(now: number): ExecRecord[] {
  // Starts lie seven minutes apart, going back from an hour ago: index 0 is 60 minutes old, index
  // 129 is 60 + 903 minutes old.
  const records = Array.from({ length: ROUNDS }, () => ROUND)
    .flat()
    .map((told, index) => ({
      ...told,
      record_id: `rec_desk_${index}`,
      started_at: isoTime(now - HOUR - index * 7 * MINUTE),
    }));
  // The first entry would be a finished `git status`; its exit code has to be cleared along with
  // the result.
  return records.map((record, index) =>
    index === 0
      ? { ...record, summary: "npm run dev", exit_code: undefined, result: "running" }
      : record,
  );
}
