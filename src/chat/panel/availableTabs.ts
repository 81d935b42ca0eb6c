import type { IconName } from "@/design";
import { textKey } from "@/i18n/textKey";

/** In the order of the tab bar. */
export const PANEL_TABS = [
  { id: "subagents", label: textKey("Sub-agents"), icon: "subagent" },
  { id: "changes", label: textKey("Changes"), icon: "client-diff" },
  { id: "files", label: textKey("Files"), icon: "folder" },
  { id: "preview", label: textKey("Browser"), icon: "globe" },
  { id: "computer", label: textKey("Cloud computer"), icon: "client-computer" },
  { id: "sidechat", label: textKey("Side chat"), icon: "bubble" },
] as const satisfies readonly { id: string; label: string; icon: IconName }[];

export type PanelTab = (typeof PANEL_TABS)[number]["id"];

/** What a session has that a tab could show. */
export type PanelFlags = {
  subagents: boolean;
  project: boolean;
  cloud: boolean;
  sideChat: boolean;
};

/** Never empty: there is always a browser. */
export function availableTabs(flags: PanelFlags): readonly PanelTab[] {
  const shown: Record<PanelTab, boolean> = {
    subagents: flags.subagents,
    changes: flags.project,
    files: flags.project,
    preview: true,
    computer: flags.cloud,
    sidechat: flags.sideChat,
  };
  return PANEL_TABS.map(({ id }) => id).filter((id) => shown[id]);
}

export function pickTab(
  tabs: readonly PanelTab[],
  asked: string | undefined,
  remembered: PanelTab | undefined,
): PanelTab {
  const has = (tab: string | undefined) => tabs.find((one) => one === tab);
  return has(asked) ?? has(remembered) ?? tabs[0] ?? "preview";
}
