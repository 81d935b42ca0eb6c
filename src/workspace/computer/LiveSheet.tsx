import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useLeaveFor } from "@/common/navigation/useLeaveFor";
import { useListBottom } from "@/common/views/useListBottom";
import { useSheetBg } from "@/common/views/useSheetBg";
import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { plusUiOf } from "@/data/plan/plusSource";
import { Caption, LiveDot, Mono, SheetHeader, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { confirmTakeover } from "./confirmTakeover";
import { DeskActions } from "./DeskActions";
import { DeskFrame } from "./DeskFrame";
import type { DesktopMode } from "./desk";
import { deskDown, deskHasComputer } from "./deskPhase";
import { LiveWeb } from "./live/LiveWeb";
import { useLiveView } from "./live/useLiveView";
import { planTitle } from "./planFacts";
import { useDesk } from "./useDesk";

/** The cloud computer's desktop live in small, over whatever it was opened from. */
export function LiveSheet({ route }: ScreenProps<"LiveSheet">) {
  const sessionId = route.params?.sessionId;
  const translator = useT();
  const { t } = translator;
  const { color } = useTheme();
  const { pageX } = useMetrics();
  const close = useCloseScreen();
  const leaveFor = useLeaveFor();
  const desk = useDesk();
  const live = useLiveView(desk, { mode: "view" });
  const { plan, plus } = useFeedState(useShellFeed(), ({ subscription }) => subscription) ?? {};
  const { phase, retry } = live;
  const disabled = deskDown(phase) && phase !== "conn";
  const tasks = desk.status?.running_task_list ?? [];
  const task = tasks.find((one) => one.session_id === sessionId) ?? tasks[0];
  const facts = [planTitle(plan), desk.env?.region_display || desk.env?.region].filter(Boolean);

  const open = (mode: DesktopMode) => leaveFor("Live", { mode, sessionId });
  const taking = useOneAtATime(async () => {
    if (await confirmTakeover(desk, translator)) open("control");
  });
  return (
    <View
      style={[styles.page, { backgroundColor: useSheetBg(), paddingBottom: useListBottom(16) }]}
    >
      <SheetHeader
        title={t("Cloud computer")}
        titleIcon={<LiveDot tone={disabled ? "off" : "ok"} />}
        onClose={close}
        grabber={false}
      />
      <ScrollView
        nestedScrollEnabled
        style={styles.scroll}
        contentContainerStyle={[styles.body, { paddingHorizontal: pageX }]}
      >
        <DeskFrame
          frame={desk.frame}
          phase={phase}
          agentBusy={desk.status && task !== undefined}
          onExpand={() => open("view")}
          onRetry={retry}
          plus={plusUiOf(plus)}
          live={<LiveWeb live={live} interactive={false} />}
        />
        {facts.length > 0 ? (
          <View style={styles.facts}>
            {facts.map((fact) => (
              <Mono key={fact}>{fact}</Mono>
            ))}
          </View>
        ) : null}
        {task ? (
          <Text numberOfLines={1} style={{ color: color.textPrimary }}>
            <Text style={{ color: color.textSecondary }}>{`${t("Working on")} `}</Text>
            {task.title || t("Untitled")}
          </Text>
        ) : null}
        {deskHasComputer(phase) ? (
          <>
            <DeskActions disabled={disabled} onWatch={() => open("view")} onTake={taking.run} />
            <Caption center>
              {disabled
                ? t("The agent keeps working while the live view reconnects.")
                : t(
                    "Taking over gives you the mouse and keyboard. The agent keeps running until you hand back.",
                  )}
            </Caption>
          </>
        ) : null}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  // The sheet is as high as its content; that scrolls only where the window is lower still.
  page: { flexShrink: 1 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  body: { gap: 12, paddingTop: 12 },
  facts: { flexDirection: "row", flexWrap: "wrap", columnGap: 12, rowGap: 4 },
});
