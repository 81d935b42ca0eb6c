import type { ReactNode } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { RowStatus } from "@/common/views/RowStatus";
import { isLocalExec } from "@/data/account/machines";
import type { SessionItem } from "@/data/feed/sessionItems";
import { titleOf } from "@/data/feed/sessionTexts";
import {
  fadeTo,
  type IconName,
  LARGE_LETTERS,
  useDrawerBg,
  useMoreAhead,
  useShellSpec,
  useTheme,
} from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { LineBoundary } from "../sessions/LineBoundary";
import { DrawerFooter } from "./DrawerFooter";
import { DrawerHead } from "./DrawerHead";
import { DrawerItem } from "./DrawerItem";
import type { DrawerEntry } from "./drawerEntry";
import type { DrawerNav, DrawerRoute } from "./drawerNav";

export type DrawerPanelProps = {
  nav: DrawerNav;
  recents: readonly SessionItem[];
  /** Counts; absent while not known. */
  projects?: number;
  schedulesOn?: number;
  unreadNotes?: number;
  userName?: string;
  userEmail?: string;
  current?: DrawerEntry;
};

type Row = { icon: IconName; label: string; route: DrawerRoute; entry?: DrawerEntry };

const ROWS: readonly Row[] = [
  { icon: "bubble", label: textKey("Sessions"), route: "Sessions", entry: "sessions" },
  { icon: "folder", label: textKey("Projects"), route: "Projects", entry: "projects" },
  { icon: "clock", label: textKey("Schedules"), route: "Schedules", entry: "schedules" },
  { icon: "bell", label: textKey("Notifications"), route: "Notifications", entry: "notifications" },
  { icon: "message-ai-3-line", label: textKey("Assistant"), route: "Assistant" },
];

/** The app's menu. */
export function DrawerPanel(props: DrawerPanelProps) {
  const { nav, recents, projects, schedulesOn, unreadNotes, userName, userEmail, current } = props;
  const { t, tf } = useT();
  const shell = useShellSpec();
  const { top } = useSafeAreaInsets();
  const background = useDrawerBg();
  const { hasMore, ...followed } = useMoreAhead("down");
  const marks: Partial<Record<DrawerRoute, ReactNode>> = {
    Projects: projects !== undefined && <Count>{String(projects)}</Count>,
    Schedules: schedulesOn !== undefined && <Count>{tf("{n} on", { n: schedulesOn })}</Count>,
    Notifications: Boolean(unreadNotes) && <Badge>{String(unreadNotes)}</Badge>,
  };

  return (
    <View style={[styles.panel, { paddingTop: top + shell.drawerTopExtra }]}>
      <DrawerHead />
      <ScrollView
        {...followed}
        style={styles.panel}
        contentContainerStyle={{
          paddingHorizontal: shell.drScroll.px,
          paddingBottom: shell.drScroll.bottom,
        }}
      >
        <DrawerItem
          icon="home"
          label={t("Home")}
          selected={current === "home"}
          onPress={nav.home}
        />
        {ROWS.map(({ icon, label, route, entry }) => (
          <DrawerItem
            key={route}
            icon={icon}
            label={t(label)}
            selected={entry !== undefined && entry === current}
            onPress={() => nav.open(route)}
          >
            {marks[route]}
          </DrawerItem>
        ))}
        {recents.length > 0 ? <Label>{t("Recents")}</Label> : null}
        {recents.map((item) => (
          <LineBoundary key={item.session.session_id} item={item}>
            <RecentItem item={item} nav={nav} current={current} />
          </LineBoundary>
        ))}
      </ScrollView>
      {hasMore ? <View style={[styles.fade, fadeTo("bottom", background)]} /> : null}
      <DrawerFooter
        userName={userName}
        userEmail={userEmail}
        onSettings={nav.settings}
        onNewSession={() => nav.open("NewSession")}
      />
    </View>
  );
}

type RecentItemProps = Pick<DrawerPanelProps, "nav" | "current"> & { item: SessionItem };

function RecentItem({ item: { session, state }, nav, current }: RecentItemProps) {
  const translator = useT();
  return (
    <DrawerItem
      recent
      icon={isLocalExec(session) ? "laptop" : "client-cloud"}
      label={titleOf(session, translator)}
      selected={current === `chat:${session.session_id}`}
      onPress={() => nav.chat(session.session_id, session.title)}
    >
      <RowStatus state={state} />
    </DrawerItem>
  );
}

function Label({ children }: { children: string }) {
  const { color } = useTheme();
  const { size, weight, ls, padding } = useShellSpec().drLabel;
  const [paddingTop, paddingRight, paddingBottom, paddingLeft] = padding;
  return (
    <Text
      role="heading"
      aria-level={2}
      style={[
        { fontSize: size, fontWeight: weight, letterSpacing: ls, color: color.textTertiary },
        { paddingTop, paddingRight, paddingBottom, paddingLeft },
      ]}
    >
      {children}
    </Text>
  );
}

function Count({ children }: { children: string }) {
  const { color, fonts } = useTheme();
  const { drMeta } = useShellSpec();
  return (
    <Text
      maxFontSizeMultiplier={LARGE_LETTERS}
      style={{ fontFamily: fonts.mono, fontSize: drMeta, color: color.textTertiary }}
    >
      {children}
    </Text>
  );
}

function Badge({ children }: { children: string }) {
  const { color } = useTheme();
  const { h, px, size } = useShellSpec().badge;
  return (
    <View
      style={[
        styles.badge,
        { minHeight: h, minWidth: h, borderRadius: h / 2, paddingHorizontal: px },
        { backgroundColor: color.dangerFill },
      ]}
    >
      <Text
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[styles.unread, { fontSize: size, color: color.onAccent }]}
      >
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1 },
  // Over the end of the list.
  fade: { height: 32, marginTop: -32, pointerEvents: "none" },
  badge: { alignItems: "center", justifyContent: "center" },
  unread: { fontWeight: "600" },
});
