/*
 * Records what a user reports about one entry of a session and answers whether they had reported
 * it before. Each call builds the whole report from its parameters before it touches the shared
 * `reports` array, so a parameter that throws leaves the array as it was.
 */
import type { ReportRequest } from "@/core/contract/report";
import { ReportReasonValues, ReportTargetTypeValues } from "@/core/contract/values/usage";
import { defineOperations } from "../operation";
import { oneOf, optionalText, requiredText, wholeNumber } from "../params";
import type { Subject } from "../subject";

/** What somebody has reported; nobody works through it here. */
export type Report = ReportRequest & { user_id: string };

const operations = defineOperations({
  "report.CreateReport": ({ reports, sessions }, { user_id }, params) => {
    const session = sessions.get(user_id, requiredText(params, "session_id"));
    const report: Report = {
      user_id,
      target_type: oneOf(params, "target_type", ReportTargetTypeValues),
      session_id: session.record.session_id,
      seq: wholeNumber(params, "seq", 0, 1),
      reason: oneOf(params, "reason", ReportReasonValues),
      note: optionalText(params, "note"),
    };
    // User, session and seq alone make a repeat: a second report on seq 7 with another reason
    // returns `duplicate: true`, and the first one stays unchanged.
    const duplicate = reports.some(
      (earlier) =>
        earlier.user_id === user_id &&
        earlier.session_id === report.session_id &&
        earlier.seq === report.seq,
    );
    if (!duplicate) reports.push(report);
    return { duplicate };
  },
});

export const reportsSubject: Subject<{ reports: Report[] }> = {
  create: () => ({ reports: [] }),
  operations,
};
