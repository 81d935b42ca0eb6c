import { ERROR_CODE_MSG } from "@/core/api/errorTexts";
import { attachmentErrorMsg } from "@/core/attachmentLimits";
import { ownValue } from "@/core/ownValue";
import type { ZhEnMsg } from "@/core/pair";
import { LIMIT_ERROR_CODES } from "../text/messageIds";
import { pauseReasonLabelMsg } from "./sessionState";

/** What the app itself has to say about an error event with this code. */
export function errorCodeMsg(code: string): ZhEnMsg | undefined {
  if (LIMIT_ERROR_CODES.has(code)) {
    // Too many requests at a time use up nothing.
    return code.startsWith("rate")
      ? ERROR_CODE_MSG.RATE_LIMITED
      : pauseReasonLabelMsg.quota_exhausted;
  }
  return (
    attachmentErrorMsg(code) ??
    ownValue(pauseReasonLabelMsg, code) ??
    ownValue<ZhEnMsg>(ERROR_CODE_MSG, code)
  );
}
