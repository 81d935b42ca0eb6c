import { buildSettings } from "@/config/buildSettings";
import { ApiError } from "@/core/api/errors";
import type { ReportPort } from "@/core/ports";

/** Prints a throw as an error, with its stack, and a failed call as a plain line. */
export function printingReport(output: Pick<Console, "error" | "log">): ReportPort {
  return {
    thrown(where, error, { printedByReact = false } = {}) {
      const isPrintable = error instanceof Error && !(error instanceof ApiError);
      if (printedByReact) output.log(`[${where}] caught the ${kindOf(error)} above`);
      else output.error(`[${where}]`, isPrintable ? error : kindOf(error));
    },
    failedCall: (operationId, error) => output.log(`[api] ${operationId} failed: ${kindOf(error)}`),
  };
}

/** Without any content: the service's message may quote what it was sent, such as an API key. */
function kindOf(error: unknown): string {
  if (error instanceof ApiError) return `${error.status} ${error.code}`;
  return error instanceof Error ? error.name : `thrown ${typeof error}`;
}

const silent: ReportPort = { thrown() {}, failedCall() {} };

/** The app's one reporting port. A release prints nothing; a crash reporter would be plugged in here. */
export const report: ReportPort = buildSettings.isDev ? printingReport(console) : silent;
