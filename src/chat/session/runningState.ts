const RUNNING_STATES: ReadonlySet<string> = new Set(["queued", "starting", "running", "waiting"]);

/** Whether the agent is at work in a session of this state, or about to be. */
export function isRunningState(state: string | undefined): boolean {
  return state !== undefined && RUNNING_STATES.has(state);
}
