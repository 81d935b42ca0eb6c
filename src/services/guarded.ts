import { report } from "./platform/report";

/** Runs a step whose failure must not stop the steps after it. A failure is only reported. */
export async function guarded(run: () => unknown): Promise<void> {
  try {
    await run();
  } catch (error) {
    report.thrown("guarded", error);
  }
}
