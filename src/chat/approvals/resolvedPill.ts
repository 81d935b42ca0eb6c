import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import { approvalRecordHeadMsg } from "@/timeline/notices/approvalHead";
import type { ApprovalRow } from "@/timeline/rows/displayRow";
import type { ResultPillProps } from "../parts/ResultPill";
import { mailService } from "./mailService";

export type Resolution = Pick<ApprovalRow, "approval" | "decision" | "scope" | "answer" | "voided">;

const YES = { ok: true, icon: "check" } as const;
const NO = { icon: "minus" } as const;

/** The one-line outcome that replaces a request's card once it is settled. */
export function resolvedPill(resolution: Resolution, translator: Translator): ResultPillProps {
  const { approval, decision, scope, answer } = resolution;
  const { kind, action } = approval;
  const request = { detail: approval.detail, detailIsCommand: true };
  const { t, tf, zhEn } = translator;
  if (mailService(approval)) {
    if (decision !== "allow") return { ...NO, label: t("Not sent"), detail: action?.subject };
    const n = action?.to?.length ?? 0;
    const label = tf(
      counted(n, textKey("Sent to {n} recipient"), textKey("Sent to {n} recipients")),
      { n },
    );
    return { ok: true, icon: "paperplane", label, detail: action?.subject };
  }
  if (decision === "deny") return { ...NO, label: t("Denied"), ...request };
  if (decision !== "allow" && decision !== "answer") {
    return { ...NO, label: zhEn(approvalRecordHeadMsg(resolution)) };
  }
  if (kind === "desktop_help") return { ...YES, label: t("Handled on the cloud computer") };
  if (decision === "answer") {
    const given = kind === "secret_request" ? t("Provided") : answer;
    return { ...YES, label: t("Answered"), detail: given };
  }
  const label = scope === "session" ? t("Auto-approved for this session") : t("Allowed once");
  return { ...YES, label, ...request };
}
