import { type Entries, once } from "./entry";
import type { ReportReasonValues, ReportTargetTypeValues } from "./values/usage";

export type ReportReason = (typeof ReportReasonValues)[number];

/** Tells the people behind the service of an answer that shouldn't have been given. */
export type ReportRequest = {
  target_type: (typeof ReportTargetTypeValues)[number];
  session_id: string;
  /** The event that the reported answer ends with. */
  seq: number;
  reason: ReportReason;
  note?: string;
};

export const reportCalls = {
  /** `duplicate` if this user had reported the same answer before; a repetition would be told so too. */
  "report.CreateReport": once<{ params: ReportRequest; reply: { duplicate?: boolean } }>(),
} satisfies Entries;
