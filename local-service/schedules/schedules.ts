import type { Schedule } from "@/core/contract/schedule";
import { ServiceError } from "../serviceError";

/** One user's scheduled tasks, and the drafts of an agent that wait for the user's decision. */
export class Schedules {
  all: readonly Schedule[] = [];

  add(...schedules: Schedule[]): void {
    this.all = [...this.all, ...schedules];
  }

  confirmDraft(taskId: string): Schedule {
    const draft = this.draft(taskId);
    const confirmed: Schedule = { ...draft, status: "active", enabled: true };
    this.all = this.all.map((task) => (task === draft ? confirmed : task));
    return confirmed;
  }

  discardDraft(taskId: string): Schedule {
    const draft = this.draft(taskId);
    this.all = this.all.filter((task) => task !== draft);
    return draft;
  }

  private draft(taskId: string): Schedule {
    const draft = this.all.find(({ task_id }) => task_id === taskId);
    if (!draft) throw new ServiceError("NOT_FOUND");
    if (draft.status !== "pending_confirm") throw new ServiceError("CONFLICT");
    return draft;
  }
}
