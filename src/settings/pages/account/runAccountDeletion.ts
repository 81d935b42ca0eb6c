export type DeletionSteps = {
  /** For somebody who signed in with Apple: the code that lets the service end that too. */
  appleCode?: () => Promise<string | undefined>;
  start: (appleCode: string | undefined) => Promise<{ operation_id: string }>;
  status: (operationId: string) => Promise<string | undefined>;
  sleep: (ms: number) => Promise<void>;
  /** Whether a failure says that the service no longer takes the user's credentials. */
  signedOut: (error: unknown) => boolean;
};

/** "pending" when there was no final answer after the last check. */
export type DeletionOutcome = "done" | "failed" | "pending";

/** Has the account deleted and watches how that goes. A failure to begin is thrown. */
export async function runAccountDeletion(
  steps: DeletionSteps,
  { intervalMs = 1500, maxPolls = 40 } = {},
): Promise<DeletionOutcome> {
  const { operation_id } = await steps.start(await steps.appleCode?.());
  for (let poll = 0; poll < maxPolls; poll += 1) {
    await steps.sleep(intervalMs);
    try {
      const status = await steps.status(operation_id);
      if (status === "succeeded") return "done";
      if (status === "failed" || status === "cancelled") return "failed";
    } catch (error) {
      // The account is gone. Any other failure may pass.
      if (steps.signedOut(error)) return "done";
    }
  }
  return "pending";
}
