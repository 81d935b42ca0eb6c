import { isRecord } from "@/core/contract/outsideData";

/** Fields in which false or 0 says something else than silence, so that every service writes it. */
const TELLING: readonly string[] = [
  // These are on until the service says otherwise …
  "auto_renew",
  "auto_resume_on_reconnect",
  "choice_available",
  "exec_enabled",
  "needs_attention",
  "push_enabled",
  "share_export",
  "task_completed",
  "task_failed",
  "vm_admin_enabled",
  // … and this one is there only where the service has the setting.
  "auto_source_fallback",
  // Without these the figure isn't known.
  "cost_usd",
  "daily_limit",
  "exit_code",
  "size",
  "used_percent",
  // These some services write even where there is nothing to tell.
  "edited_from_seq",
  "fork_last_seq",
  "superseded_by_seq",
];

const TELLING_IN_EVENTS: readonly string[] = [
  ...TELLING,
  // Where a command's output goes on, and with what: nothing, once it has ended.
  "data",
  "offset",
  // Without these the event leaves open how things are.
  "retryable",
  "unread_count",
];

/** Their fields were named by a user or an agent, who may want one to be empty. */
const NAMED_BY_OTHERS: readonly string[] = ["env_overrides", "input"];

const isEmpty = (value: unknown) =>
  value === false || value === 0 || value === "" || (Array.isArray(value) && value.length === 0);

/**
 * A reply or a frame as the strictest service may write it: it leaves out whatever is false, 0 or empty.
 * All that the app is sent passes through here, so that the app can't come to rely on more.
 */
export function sparse<T>(value: T, telling?: readonly string[]): T;
export function sparse(value: unknown, telling = TELLING): unknown {
  if (Array.isArray(value)) return value.map((item) => sparse(item, telling));
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name, held]) => !isEmpty(held) || telling.includes(name))
      .map(([name, held]) => {
        if (NAMED_BY_OTHERS.includes(name)) return [name, held];
        return [name, sparse(held, name === "payload" ? TELLING_IN_EVENTS : telling)];
      }),
  );
}
