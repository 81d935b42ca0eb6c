/*
 * Supplies the reasons, the submit condition, the request body and the closing message for
 * reporting one chat message. Nothing here sends anything or keeps state: each function works from
 * its arguments alone.
 */
import type { ReportReason, ReportRequest } from "@/core/contract/report";
import { textKey } from "@/i18n/textKey";

/** The longest note, in characters. */
export const REPORT_NOTE_MAX = 1000;

export const REPORT_REASONS: readonly { value: ReportReason; title: string; sub: string }[] = [
  {
    value: "inappropriate",
    title: textKey("Inappropriate content"),
    sub: textKey("Sexual, vulgar or offensive content"),
  },
  {
    value: "harmful",
    title: textKey("Harmful content"),
    sub: textKey("Self-harm, violence, hate or harassment"),
  },
  {
    value: "illegal",
    title: textKey("Illegal content"),
    sub: textKey("Content that breaks the law"),
  },
  {
    value: "other",
    title: textKey("Something else"),
    sub: textKey("Tell us more in the details below"),
  },
];

export function canSubmitReport(reason: ReportReason | undefined, sending: boolean): boolean {
  return reason !== undefined && !sending;
}

export function reportRequest(
  sessionId: string,
  seq: number,
  reason: ReportReason,
  text: string,
): ReportRequest {
  // By characters: half of an emoji would arrive as a broken one.
  const note = [...text.trim()].slice(0, REPORT_NOTE_MAX).join("");
  // An empty note spreads to nothing, so the key is left out rather than sent as "". With the cap
  // at 1000, a note of 1001 cat emojis becomes 1000 whole ones, although each takes two UTF-16
  // units.
  return { target_type: "message", session_id: sessionId, seq, reason, ...(note && { note }) };
}

export const reportDoneToast = (duplicate: boolean): string =>
  duplicate
    ? textKey("You’ve already reported this response. We’re reviewing it.")
    : textKey("Thanks. We’ve received your report and will review it.");
