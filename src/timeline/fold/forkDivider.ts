import type { ZhEnMsg } from "@/core/pair";
import type { DividerItem } from "./foldItem";

export const FORK_DIVIDER_MSG: ZhEnMsg = { zh: "以下为新对话", en: "New chat starts here" };

export const FORK_CONFIRM_FILES_MSG: ZhEnMsg = {
  zh: "只复制了对话，文件保持项目当前状态。",
  en: "Only the chat was copied. Files stay as they are in the project.",
};
export const FORK_CONFIRM_FILES = FORK_CONFIRM_FILES_MSG.zh;
export const FORK_DIVIDER_SUB_MSG = FORK_CONFIRM_FILES_MSG;

export const FORK_DIVIDER: DividerItem = {
  kind: "divider",
  key: "fork-divider",
  text: FORK_DIVIDER_MSG.zh,
  msg: FORK_DIVIDER_MSG,
  sub: FORK_CONFIRM_FILES,
  subMsg: FORK_DIVIDER_SUB_MSG,
};
