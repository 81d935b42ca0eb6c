import { useEffect, useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { LateSpinner } from "@/common/views/LateSpinner";
import { SheetPage } from "@/common/views/SheetPage";
import { useListBottom } from "@/common/views/useListBottom";
import { projectIdOf } from "@/data/projects/projectFacts";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { signedInService } from "@/services/services";
import { useServices, useSignedInService } from "@/services/useServices";
import { runsOnCloudRunner } from "@/timeline/notices/presence";
import { selectSubagentIds } from "@/timeline/subagents/subagentsStore";
import { type ChatSession, useChatSession } from "../session/useChatSession";
import { SideChatView } from "../sideChat/SideChatView";
import { availableTabs, PANEL_TABS, type PanelTab, pickTab } from "./availableTabs";
import { ComputerTab } from "./ComputerTab";
import { ChangesView } from "./changes/ChangesView";
import { FilesTab } from "./files/FilesTab";
import { PanelTabs } from "./PanelTabs";
import { PreviewView } from "./preview/PreviewView";
import { SubagentsTab } from "./subagents/SubagentsTab";
import { subSessionIds } from "./subagents/subSessionIds";

/** By session: the tab that showed last. */
const lastTabs = signedInService({ create: () => new Map<string, PanelTab>() });

/** What a session has made and where it runs, in tabs. */
export function PanelScreen({ route: { params } }: ScreenProps<"ChatPanel">) {
  const close = useCloseScreen();
  const { session, caps, capsAwaited, error } = useChatSession(params.sessionId, { sync: false });
  const remembered = useSignedInService(lastTabs);
  const [first] = useState(() => [params.tab, remembered.get(params.sessionId)]);
  // A link within the panel, as in its side chat, may ask for a file: then the panel begins anew.
  const [asked, setAsked] = useState({ params, times: 0 });
  if (asked.params !== params) setAsked({ params, times: asked.times + 1 });
  // Right after a reload the record may still be on its way, and only it tells which tabs there are. Of
  // the side chat the agent's capabilities do.
  if ((!session && error === undefined) || (capsAwaited && first.includes("sidechat"))) {
    return (
      <SheetPage title="" onClose={close}>
        <LateSpinner />
      </SheetPage>
    );
  }
  return <Panel key={asked.times} {...params} session={session} caps={caps} onClose={close} />;
}

type PanelProps = ScreenProps<"ChatPanel">["route"]["params"] &
  Pick<ChatSession, "session" | "caps"> & { onClose: () => void };

function Panel({ sessionId, tab: asked, focus, session, caps, onClose }: PanelProps) {
  const { t } = useT();
  const { color } = useTheme();
  const bottom = useListBottom(0);
  const navigation = useNavigation();
  const { stores } = useServices();
  const remembered = useSignedInService(lastTabs);
  const hasSubagents = useStore(
    stores.subagents,
    (state) => selectSubagentIds(sessionId)(state).length > 0,
  );
  const hasSubSessions = useStore(
    stores.sessions,
    (state) => subSessionIds(sessionId)(state).length > 0,
  );
  const projectId = projectIdOf(session);
  const tabs = availableTabs({
    subagents: hasSubagents || hasSubSessions,
    project: projectId !== undefined,
    // Its tools may run elsewhere: the agent can still need somebody at the cloud computer.
    cloud: !session || runsOnCloudRunner(session),
    sideChat: caps?.supports_side_chat === true,
  });
  // Chosen once. What becomes available later is opened by the user.
  const [first] = useState(() => pickTab(tabs, asked, remembered.get(sessionId)));
  const [chosen, choose] = useState(first);
  const shown = pickTab(tabs, chosen, undefined);
  useEffect(() => {
    remembered.set(sessionId, shown);
  }, [remembered, sessionId, shown]);

  // Else a sub-agent's id would be opened as a file.
  const focusOf = (tab: PanelTab) => (tab === asked && tab === first ? focus : undefined);
  const title = t(PANEL_TABS.find(({ id }) => id === shown)?.label ?? "");
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);
  return (
    <SheetPage title={title} onClose={onClose}>
      <PanelTabs tabs={tabs} value={shown} onChange={choose} />
      {shown === "subagents" ? (
        <SubagentsTab
          sessionId={sessionId}
          focus={focusOf(shown)}
          canStop={caps?.supports_subagent_stop === true}
        />
      ) : null}
      {shown === "changes" ? (
        <ChangesView sessionId={sessionId} focus={focusOf(shown)} variant="panel" />
      ) : null}
      {shown === "files" ? (
        <FilesTab sessionId={sessionId} projectId={projectId} focus={focusOf(shown)} />
      ) : null}
      {shown === "preview" ? (
        <PreviewView sessionId={sessionId} background={color.sheet} bottom={bottom} />
      ) : null}
      {shown === "computer" ? (
        <ComputerTab sessionId={sessionId} workspaceId={session?.workspace_id} />
      ) : null}
      {shown === "sidechat" ? <SideChatView sessionId={sessionId} /> : null}
    </SheetPage>
  );
}
