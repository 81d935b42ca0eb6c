import type { ZhEnMsg } from "@/core/pair";
import type { NoticeItem, NoticeTone } from "./foldItem";

/** A notice of one of the client's own texts. */
export function noticeItem(key: string, tone: NoticeTone, msg: ZhEnMsg): NoticeItem {
  return { kind: "notice", key, tone, text: msg.zh, msg };
}
