export type PlusState = string;
export type Quota = { enabled?: boolean; state: string; status?: string; resets_at?: string };

/** One user's paid plan, and what is left of the models that it pays for. */
export class Plan {
  state: PlusState = "none";
  quota: Quota = { enabled: false, state: "unavailable", status: "no_plan" };

  activate(): void {
    this.state = "active";
    this.quota = { enabled: true, state: "ok", status: "active" };
  }
}
