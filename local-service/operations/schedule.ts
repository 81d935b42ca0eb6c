/*
 * Lists a user's schedules, and confirms or discards those that are still drafts. Both decisions
 * run through `decideDraft` and differ only in the list they hand it: the draft made active, or
 * nothing.
 */
import type { Account } from "../accounts/accounts";
import type { Schedule } from "../accounts/holdings";
import type { LocalService } from "../localService";
import { optionalText, type Params, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { Operations } from "./operation";

export const scheduleOperations: Operations = {
  "schedule.ListSchedules": ({ holdings }, account, params) => {
    const projectId = optionalText(params, "project_id");
    const items = holdings
      .of(account.user_id)
      .schedules.filter(({ project_id }) => projectId === undefined || project_id === projectId);
    return { items: items.slice(0, wholeNumber(params, "limit", items.length)) };
  },

  "schedule.ConfirmDraft": (service, account, params) =>
    decideDraft(service, account, params, (draft) => [
      { ...draft, status: "active", enabled: true },
    ]),

  "schedule.DiscardDraft": (service, account, params) =>
    decideDraft(service, account, params, () => []),
};

/** Puts what `outcome` gives in the draft's place, and tells the session that drafted it. */
function decideDraft(
  { holdings, sessions }: LocalService,
  { user_id }: Account,
  params: Params,
  outcome: (draft: Schedule) => Schedule[],
): void {
  const task_id = requiredText(params, "task_id");
  const { schedules } = holdings.of(user_id);
  const draft = schedules.find((task) => task.task_id === task_id);
  if (!draft) throw new ServiceError("NOT_FOUND");
  // A draft is decided once: confirming it again finds it active and gives CONFLICT, while a
  // discarded one is gone from the list and gives NOT_FOUND.
  if (draft.status !== "pending_confirm") throw new ServiceError("CONFLICT");
  // `flatMap` lets the outcome's length decide. From a, draft, b a confirmation makes a, active
  // schedule, b, and a discard makes a, b.
  holdings.give(user_id, {
    schedules: schedules.flatMap((task) => (task === draft ? outcome(draft) : [task])),
  });
  const session = sessions.find(user_id, String(draft.session_id));
  const told = { status: "schedule_updated", schedule_updated: { task_id } };
  // The decision stands even if the session is no longer found; then there is just nobody to tell.
  if (session) sessions.append(session, "status", told);
}
