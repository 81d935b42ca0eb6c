import { buildSettings } from "@/config/buildSettings";
import type { ReportPort } from "@/core/ports";

/** Prints a throw as an error, with its stack, and a failed call as a plain line. */
export function printingReport(output: Pick<Console, "error" | "log">): ReportPort {
  return {
    thrown: (where, error) => output.error(`[${where}]`, error),
    failedCall: (operationId, error) =>
      output.log(
        `[api] ${operationId} failed${error instanceof Error ? `: ${error.message}` : ""}`,
      ),
  };
}

const silent: ReportPort = { thrown() {}, failedCall() {} };

/** The app's one reporting port. A release prints nothing; a crash reporter would be plugged in here. */
export const report: ReportPort = buildSettings.isDev ? printingReport(console) : silent;
