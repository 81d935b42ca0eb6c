import { ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { usePoll } from "@/common/load/usePoll";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useNavigation } from "@/common/navigation/useNavigation";
import { LateSpinner } from "@/common/views/LateSpinner";
import type { Session } from "@/core/contract/session";
import { whoWaits } from "@/data/feed/sessionItems";
import { useFeedState, useSessionItems, useShellFeed } from "@/data/feed/useShellFeed";
import { useUnreadNotices } from "@/data/notifications/useUnreadNotices";
import { orderProjects } from "@/data/projects/projectList";
import { browserStyle, StateView, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { SessionLines } from "../sessions/SessionLines";
import { itemsByActivity, todaySplit } from "../sessions/sessionGroups";
import { AssistantHead } from "./AssistantHead";
import { HomeDock } from "./HomeDock";
import { HomeTopBar, type HomeTopBarProps } from "./HomeTopBar";
import { ProjectRail } from "./ProjectRail";
import { SectionHead } from "./SectionHead";
import { UsageCard } from "./UsageCard";
import { useUsageToday } from "./useUsageToday";

const RECENT = 4;

/** A list of projects this young isn't fetched again for somebody who only looked at another screen. */
const FRESH_MS = 30_000;

/** What needs the user, what was used today, the projects and the latest sessions. */
export function HomePage({
  onMenu,
  menuButtonRef,
}: Pick<HomeTopBarProps, "onMenu" | "menuButtonRef">) {
  const { color } = useTheme();
  const { t, errText } = useT();
  const { home, dock } = useShellSpec();
  const insets = useSafeAreaInsets();
  const navigation = useNavigation();
  const now = useNow(MINUTE);

  const { sessions } = useServices().stores;
  const feed = useShellFeed();
  const projects = useFeedState(feed, (state) => state.projects);
  const error = useFeedState(feed, (state) => state.error);
  const loading = useFeedState(feed, (state) => state.loading);
  const unread = useUnreadNotices();
  const items = useSessionItems();
  const usage = useUsageToday(now);
  const refresh = () => Promise.all([feed.refresh(), unread.refresh(), usage.reload()]);

  useReloadOnFocus(() => {
    void usage.reload();
    void feed.refreshProjects(FRESH_MS);
  });
  // Home may stay in front all day, and the service doesn't tell of what the agents use meanwhile.
  usePoll(usage.reload, 5 * MINUTE);

  const listed = orderProjects(projects ?? []);
  const split = todaySplit(items, now);
  const waiting = items.filter(({ state }) => state === "needs");
  // Before the first load, "all good" would be a guess.
  const needs = waiting.length || (projects && 0);
  const running = items.filter(({ state }) => state === "running");
  const link = (name: "Live" | "Assistant" | "UsageAnalytics" | "Projects" | "NewSession") => () =>
    navigation.navigate(name);
  const openChat = ({ session_id: sessionId, title }: Session) =>
    navigation.navigate("Chat", { sessionId, title });
  const openWaiting = () => {
    const [first, ...others] = waiting;
    if (first && others.length === 0) openChat(whoWaits(first, sessions.getState().byId));
    else navigation.navigate("Sessions");
  };

  return (
    <View style={[styles.page, { paddingTop: insets.top, backgroundColor: color.canvas }]}>
      <HomeTopBar
        onMenu={onMenu}
        menuButtonRef={menuButtonRef}
        unread={Boolean(unread.count)}
        running={projects && running.length}
        onComputer={link("Live")}
      />
      <ScrollView
        refreshControl={<PullToRefresh onRefresh={refresh} />}
        // Whoever comes to a row by the Tab key sees it above the dock.
        style={[styles.page, browserStyle({ scrollPaddingBottom: `${dock.bodyBottom}px` })]}
        contentContainerStyle={{
          paddingHorizontal: home.px,
          paddingTop: home.top,
          paddingBottom: home.bottom + dock.bodyBottom,
          gap: home.secGap,
        }}
      >
        <View>
          <AssistantHead needs={needs} onOpen={link("Assistant")} onNeeds={openWaiting} />
          <UsageCard
            usage={usage.data}
            sessions={projects && split.done + split.running + split.needs}
            onOpen={link("UsageAnalytics")}
          />
        </View>
        {!projects && error === undefined ? (
          <View style={styles.loading}>
            <LateSpinner />
          </View>
        ) : null}
        {!projects && error !== undefined ? (
          <StateView
            state={loading ? "loading" : "error"}
            error={errText(error)}
            onRetry={refresh}
            icon
          />
        ) : null}
        {listed.length > 0 ? (
          <View>
            <SectionHead title={t("Projects")} link={t("See All")} onLink={link("Projects")} />
            <ProjectRail projects={listed} items={items} />
          </View>
        ) : null}
        {items.length > 0 ? (
          <View>
            <SectionHead
              title={t("Recent")}
              link={t("See All")}
              onLink={() => navigation.navigate("Sessions")}
            />
            <View style={{ marginHorizontal: -home.px }}>
              <SessionLines
                items={itemsByActivity(items).slice(0, RECENT)}
                onOpen={({ session }) => openChat(session)}
                gutter={home.px}
              />
            </View>
          </View>
        ) : null}
      </ScrollView>
      <HomeDock
        variant="home"
        onCompose={link("NewSession")}
        onSearch={() => navigation.navigate("Search")}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, loading: { height: 160 } });
