import { isRecord } from "@/core/contract/outsideData";

/** Fields in which false, 0 or nothing says something else than silence, so that every service writes it. */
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
  // What these tell isn't known without them.
  "compacted",
  "cost_usd",
  "daily_limit",
  "exit_code",
  "granted_scopes",
  "retryable",
  "size",
  "used_percent",
  // Where a command's output goes on, and with what: nothing, once it has ended.
  "data",
  "offset",
  // These some services write even where there is nothing to tell.
  "edited_from_seq",
  "fork_last_seq",
  "superseded_by_seq",
];

/** Their fields were named by a user or an agent, who may want one to be empty. */
const NAMED_BY_OTHERS: readonly string[] = ["env_overrides", "input", "output"];

const isEmpty = (value: unknown) =>
  value === false || value === 0 || value === "" || (Array.isArray(value) && value.length === 0);

/**
 * A reply or a frame as the strictest service may write it: it leaves out whatever is false, 0 or empty.
 * All that the app is sent passes through here, so that the app can't come to rely on more.
 */
export function sparse(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(sparse);
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name, held]) => !isEmpty(held) || TELLING.includes(name))
      .map(([name, held]) => [name, NAMED_BY_OTHERS.includes(name) ? held : sparse(held)]),
  );
}
