import { ERROR_FALLBACK_MSG } from "@/core/api/errorTexts";
import { attachmentErrorMsg } from "@/core/attachmentLimits";
import { trimmedText } from "@/core/contract/outsideData";
import type { SessionEvent } from "@/core/contract/session";
import type { ZhEnMsg } from "@/core/pair";
import { errorCodeMsg } from "../labels/errorCode";
import type { ErrorPayload } from "./eventPayloads";
import type { NoticeItem } from "./foldItem";
import { noticeItem } from "./noticeItem";
import type { TimelineIndex } from "./timelineIndex";
import { isCredentialMissing } from "./turnEndNotice";
import {
  CLI_NOT_LOGGED_IN_MSG,
  CREDENTIAL_MISSING_CODE,
  RUNNER_UPGRADING,
  RUNNER_UPGRADING_MSG,
} from "./turnEndTexts";

export const PLUGIN_SKIPPED_MSG: ZhEnMsg = {
  zh: "有插件这次没有生效",
  en: "A plugin didn’t load this time",
};
export const GITHUB_NO_REPO_ACCESS_MSG: ZhEnMsg = {
  zh: "GitHub 没有这个仓库的授权",
  en: "GitHub hasn’t granted access to this repository",
};
export const ADJUST_MSG: ZhEnMsg = { zh: "去调整", en: "Adjust" };

/** What the timeline shows for an error event, as things stand now. */
export function errorItem(event: SessionEvent, index: TimelineIndex): NoticeItem | undefined {
  const payload = event.payload as ErrorPayload | undefined;
  const key = `s${event.seq}`;
  switch (payload?.code) {
    case RUNNER_UPGRADING:
      if (index.upgradingSeq !== event.seq) return undefined;
      return {
        ...withMessage(noticeItem(key, "info", RUNNER_UPGRADING_MSG), payload.message),
        icon: "loader",
        rn: "upgrading",
      };
    case "plugin_skipped":
      return {
        ...withMessage(noticeItem(key, "info", PLUGIN_SKIPPED_MSG), payload.message),
        icon: "info",
      };
    case "github_no_repo_access":
      return repoAccessItem(key, payload.message);
  }
  if (index.quotaMerged.has(event.seq)) return undefined;
  if (payload && isCredentialMissing(payload)) return credentialItem(key, payload);
  return otherErrorItem(key, payload);
}

/** A text of the service takes the place of the client's own; it has no translation. */
function withMessage(item: NoticeItem, message: unknown): NoticeItem {
  if (typeof message !== "string" || message === "") return item;
  const { msg: _own, ...rest } = item;
  return { ...rest, text: message };
}

function credentialItem(key: string, payload: ErrorPayload): NoticeItem {
  const item = noticeItem(key, "danger", CLI_NOT_LOGGED_IN_MSG);
  const detail = payload.code === CREDENTIAL_MISSING_CODE ? "" : trimmedText(payload.message);
  if (detail) item.detail = detail;
  return item;
}

function otherErrorItem(key: string, payload: ErrorPayload | undefined): NoticeItem {
  const { code, message, retryable } = payload ?? {};
  const own = noticeItem(key, "danger", (code && errorCodeMsg(code)) || ERROR_FALLBACK_MSG);
  // What is wrong with an attachment has a translation, and the service's text none.
  const item = attachmentErrorMsg(code) ? own : withMessage(own, message);
  if (code) item.code = code;
  const detail = trimmedText(payload?.detail);
  if (detail) item.detail = detail;
  if (typeof retryable === "boolean") item.retryable = retryable;
  return item;
}

/** The message may end with the address at which the access can be given: that becomes a button. */
function repoAccessItem(key: string, message: unknown): NoticeItem {
  const text = typeof message === "string" ? message : "";
  const url = firstLink(text);
  const rest = url ? withoutEmptiedTail(text.replace(url, () => "")).trim() : text;
  const item = withMessage(noticeItem(key, "info", GITHUB_NO_REPO_ACCESS_MSG), rest);
  item.icon = "info";
  if (url) item.action = { label: ADJUST_MSG.zh, url, labelMsg: ADJUST_MSG };
  return item;
}

const AFTER_LINK = ")）。，,.";

function firstLink(text: string): string | undefined {
  const link = /https:\/\/\S+/.exec(text)?.[0];
  if (!link) return undefined;
  let end = link.length;
  while (AFTER_LINK.includes(link.charAt(end - 1))) end--;
  return link.slice(0, end);
}

/** Drops the colon or the brackets at the end that only introduced the link. */
function withoutEmptiedTail(text: string): string {
  const end = text.trimEnd();
  const inner = /[)）]$/.test(end) ? end.slice(0, -1).trimEnd() : end;
  return /[：:（(]$/.test(inner) ? inner.slice(0, -1) : text;
}
