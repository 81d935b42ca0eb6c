import type { ZhEnMsg } from "@/core/pair";

/** What the texts read of a timeline item about a switch of models. */
type ModelSwitch = { to: string; source?: string; sourceOnly?: boolean; compacted?: boolean };

const SWITCHED: ZhEnMsg = { zh: "已切换到 ", en: "Switched to " };
const COMPACTED: ZhEnMsg = { zh: "已压缩对话，切换到 ", en: "Chat compacted — switched to " };

/** What stands before the model's name, blank included. */
export function mswitchPreMsg({ compacted }: ModelSwitch): ZhEnMsg {
  return compacted === true ? COMPACTED : SWITCHED;
}

/** The Chinese text of a switch in three pieces, so that the name can stand out. */
export function mswitchParts(item: ModelSwitch): { pre: string; name: string; post: string } {
  const pre = mswitchPreMsg(item).zh;
  if (item.sourceOnly && item.source) return { pre, name: item.source, post: "" };
  return { pre, name: item.to, post: item.source ? ` · ${item.source}` : "" };
}
