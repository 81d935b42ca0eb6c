import { ServiceError } from "../serviceError";

export type Schedule = { task_id: string; session_id?: string; [field: string]: unknown };

/** One user's scheduled tasks, and the drafts of an agent that wait for the user's decision. */
export class Schedules {
  readonly all: Schedule[] = [];

  add(...schedules: Schedule[]): void {
    this.all.push(...schedules);
  }

  confirmDraft(taskId: string): Schedule {
    const draft = this.draft(taskId);
    draft.status = "active";
    draft.enabled = true;
    return draft;
  }

  discardDraft(taskId: string): Schedule {
    const draft = this.draft(taskId);
    this.all.splice(this.all.indexOf(draft), 1);
    return draft;
  }

  private draft(taskId: string): Schedule {
    const draft = this.all.find(({ task_id }) => task_id === taskId);
    if (!draft) throw new ServiceError("NOT_FOUND");
    if (draft.status !== "pending_confirm") throw new ServiceError("CONFLICT");
    return draft;
  }
}
