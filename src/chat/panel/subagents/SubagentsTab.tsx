import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { useShallow } from "zustand/react/shallow";
import { useInnerBack } from "@/common/navigation/useInnerBack";
import { useLeaveFor } from "@/common/navigation/useLeaveFor";
import { useListBottom } from "@/common/views/useListBottom";
import { useSessionState } from "@/data/feed/useShellFeed";
import { Chevron, Icon, Spinner, useTheme } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { RowState } from "@/timeline/labels/taskStatus";
import type { SubagentStatus, SubagentView } from "@/timeline/subagents/subagentsResult";
import { selectSubagent, selectSubagentIds } from "@/timeline/subagents/subagentsStore";
import { subagentFinished } from "@/timeline/subagents/subagentView";
import { PanelEmpty, PanelHeading, PanelItem, PanelNote, usePanelGutter } from "../panelParts";
import { TabPage } from "../TabPage";
import { EndMark } from "./EndMark";
import { SubagentDetail } from "./SubagentDetail";
import { subSessionIds } from "./subSessionIds";

const STATUS_LABELS: Record<SubagentStatus, string> = {
  queued: textKey("Queued"),
  run: textKey("Working…"),
  wait: textKey("Waiting for you"),
  done: textKey("Done"),
  stopped: textKey("Stopped"),
  failed: textKey("Failed · go back to the main session to handle it"),
};

const SUB_SESSION_LABELS: Record<NonNullable<RowState>, string> = {
  needs: STATUS_LABELS.wait,
  running: STATUS_LABELS.run,
  failed: textKey("Failed"),
};

type Props = {
  sessionId: string;
  /** The sub-agent that is open at first. */
  focus?: string;
  /** The session's agent can end one of them alone. */
  canStop: boolean;
};

export function SubagentsTab({ sessionId, focus, canStop }: Props) {
  const { subagents } = useServices().stores;
  // One that isn't there yet when the tab opens never opens by itself.
  const [selected, setSelected] = useState(() =>
    focus && selectSubagent(sessionId, focus)(subagents.getState()) ? focus : undefined,
  );
  const [fromList, setFromList] = useState(false);
  const view = useStore(subagents, selectSubagent(sessionId, selected ?? ""));
  const select = (id: string) => {
    setSelected(id);
    setFromList(true);
  };
  const close = () => setSelected(undefined);
  useInnerBack(close, view !== undefined && fromList);
  return (
    <View style={styles.fill}>
      <TabPage onTop={!view}>
        <SubagentList sessionId={sessionId} onSelect={select} />
      </TabPage>
      {view ? (
        <TabPage onTop>
          <SubagentDetail
            sessionId={sessionId}
            subagent={view}
            canStop={canStop && !subagentFinished(view.status)}
            onClose={close}
          />
        </TabPage>
      ) : null}
    </View>
  );
}

type ListProps = { sessionId: string; onSelect: (id: string) => void };

function SubagentList({ sessionId, onSelect }: ListProps) {
  const { t } = useT();
  const { stores } = useServices();
  const gutter = usePanelGutter();
  const paddingBottom = useListBottom(24);
  const ids = useStore(stores.subagents, selectSubagentIds(sessionId));
  const byId = useStore(stores.subagents, (state) => state.bySession[sessionId]?.byId);
  const subSessions = useStore(stores.sessions, useShallow(subSessionIds(sessionId)));
  const views = ids.flatMap((id) => byId?.get(id) ?? []);
  const groups = [
    { title: t("Running"), views: views.filter(({ status }) => !subagentFinished(status)) },
    { title: t("Finished"), views: views.filter(({ status }) => subagentFinished(status)) },
  ];
  if (views.length === 0 && subSessions.length === 0) {
    return <PanelEmpty>{t("No sub-agents yet")}</PanelEmpty>;
  }
  return (
    <ScrollView nestedScrollEnabled contentContainerStyle={{ paddingBottom }}>
      {groups.map((group) =>
        group.views.length === 0 ? null : (
          <View key={group.title}>
            <PanelHeading>{group.title}</PanelHeading>
            {group.views.map((view) => (
              <SubagentItem key={view.id} subagent={view} onPress={() => onSelect(view.id)} />
            ))}
          </View>
        ),
      )}
      {subSessions.length === 0 ? null : (
        <View>
          <PanelHeading>{t("Sub-sessions")}</PanelHeading>
          {subSessions.map((id) => (
            <SubSessionItem key={id} sessionId={id} />
          ))}
        </View>
      )}
      <View style={[styles.note, { paddingHorizontal: gutter }]}>
        <PanelNote>
          {t("The main agent keeps working; background results merge in when they finish.")}
        </PanelNote>
      </View>
    </ScrollView>
  );
}

type ItemProps = { subagent: SubagentView; onPress: () => void };

function SubagentItem({ subagent: { task, taskMsg, status }, onPress }: ItemProps) {
  const { t, zhEn } = useT();
  const { color } = useTheme();
  return (
    <PanelItem
      leading={<Icon name="subagent" size={20} color={color.textSecondary} />}
      title={(taskMsg ? zhEn(taskMsg) : task) || t("Sub-agent")}
      sub={t(STATUS_LABELS[status])}
      trailing={
        subagentFinished(status) ? <EndMark failed={status === "failed"} /> : <Spinner size={16} />
      }
      onPress={onPress}
    />
  );
}

function SubSessionItem({ sessionId }: { sessionId: string }) {
  const { t } = useT();
  const { color } = useTheme();
  const leaveFor = useLeaveFor();
  const session = useStore(useServices().stores.sessions, ({ byId }) => byId[sessionId]);
  const state = useSessionState(sessionId);
  const title = session?.title || t("Sub-session");
  return (
    <PanelItem
      leading={<Icon name="branch" size={20} color={color.textSecondary} />}
      title={title}
      sub={state && t(SUB_SESSION_LABELS[state])}
      trailing={<Chevron />}
      onPress={() => leaveFor("Chat", { sessionId, title })}
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, note: { paddingTop: 16 } });
