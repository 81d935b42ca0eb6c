import type { ZhEnMsg } from "@/core/pair";
import type { ModelSwitchItem } from "../fold/foldItem";

/** What the texts read of a timeline item about a switch of models. */
type SwitchFields = Omit<ModelSwitchItem, "kind" | "key">;

const SWITCHED: ZhEnMsg = { zh: "已切换到 ", en: "Switched to " };
const COMPACTED: ZhEnMsg = { zh: "已压缩对话，切换到 ", en: "Chat compacted — switched to " };

/** What stands before the model's name, blank included. */
export function mswitchPreMsg({ compacted }: SwitchFields): ZhEnMsg {
  return compacted === true ? COMPACTED : SWITCHED;
}

/** The Chinese text of a switch in three pieces, so that the name can stand out. */
export function mswitchParts(item: SwitchFields): { pre: string; name: string; post: string } {
  const pre = mswitchPreMsg(item).zh;
  if (item.sourceOnly && item.source) return { pre, name: item.source, post: "" };
  return { pre, name: item.to, post: item.source ? ` · ${item.source}` : "" };
}

/** Keys that come with the plan are called by its name, whichever they are. */
export function mswitchManagedAsPlus<Item extends SwitchFields>(
  item: Item,
  managedKeyIds: readonly string[],
): Item {
  if (!item.byokRef || !managedKeyIds.includes(item.byokRef)) return item;
  const { sourceMsg: _, ...rest } = item;
  return { ...rest, source: "Plus" } as Item;
}

const NO_NOTE: ZhEnMsg = { zh: "", en: "" };
const TOO_LARGE: ZhEnMsg = {
  zh: "对话太长，未能压缩，建议新开会话",
  en: "This chat is too long to compact. Try starting a new session",
};
const NOT_COMPACTED: ZhEnMsg = { zh: "上下文未压缩", en: "Context not compacted" };

/** What to add when the chat went over to the new model uncompacted. */
export function mswitchNoteMsg({ compacted, compactResult }: SwitchFields): ZhEnMsg {
  if (compactResult === "context_too_large") return TOO_LARGE;
  return compacted !== false || compactResult === "skipped" ? NO_NOTE : NOT_COMPACTED;
}

export const mswitchNote = (item: SwitchFields): string => mswitchNoteMsg(item).zh;
