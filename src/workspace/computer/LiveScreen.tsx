import { type ReactNode, useLayoutEffect, useRef } from "react";
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { clock } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { SystemSigns } from "@/common/navigation/SystemSigns";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useLate } from "@/common/views/useLate";
import {
  alpha,
  Button,
  Close,
  IconButton,
  KeyboardAvoidingPage,
  LARGE_LETTERS,
  LiveDot,
  ToastHost,
  useLargeLetters,
  useScreenBack,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { DarkScope } from "./DarkScope";
import { DeskOverlay } from "./DeskOverlay";
import { deskDown } from "./deskPhase";
import { DESK_ASPECT } from "./deskSizes";
import { GlassPill } from "./GlassPill";
import { LiveWeb, type LiveWebHandle } from "./live/LiveWeb";
import { Snapshot } from "./Snapshot";
import { ToolButton } from "./ToolButton";
import { useDesk } from "./useDesk";
import { useLiveControl } from "./useLiveControl";

/** As high as a watched desktop is drawn; whoever watches moves it sideways. */
const WATCHED_HEIGHT = 496;
const BORDER = 2;

/** The cloud computer's desktop over the whole screen, to watch and to control. */
export const LiveScreen = ({ route }: ScreenProps<"Live">) => (
  <DarkScope>
    <SystemSigns light />
    <LiveDesktop wantsControl={route.params?.mode === "control"} />
  </DarkScope>
);

function LiveDesktop({ wantsControl }: { wantsControl: boolean }) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const insets = useSafeAreaInsets();
  const web = useRef<LiveWebHandle>(null);
  const desk = useDesk({ snapshotWidth: 1280 });
  const { live, inControl, controlSince, takeOver, taking, handBack, handingBack } = useLiveControl(
    desk,
    wantsControl,
  );
  const { phase, retry } = live;
  const down = deskDown(phase);
  const taken = phase === "taken";
  const bottom = Math.max(insets.bottom, 34);

  useScreenBack(() => {
    // While control is being handed back, Back leaves without waiting for the service's answer.
    if (inControl && !handingBack) handBack();
    else navigation.goBack();
    return true;
  });

  return (
    <Page>
      <Stage inControl={inControl}>
        <Snapshot frame={desk.frame} />
        <LiveWeb ref={web} live={live} interactive={inControl} />
      </Stage>
      {down ? <DeskOverlay phase={phase} big onRetry={retry} /> : null}
      <TopPill>
        <View style={styles.state}>
          {inControl ? null : <CloseButton />}
          {handingBack ? <LateCloseButton /> : null}
          <LiveDot tone={inControl || taken ? "warn" : desk.status ? "ok" : "off"} />
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.status, { color: color.textHeading }]}
          >
            {inControl ? (
              <>
                {t("You’re in control")}
                <Separator />
                <ControlTime since={controlSince} />
              </>
            ) : taken ? (
              <>
                {t("Taken over on another device")}
                <Separator />
                {t("view only")}
              </>
            ) : desk.status ? (
              t(desk.status.running_tasks ? "Agent operating" : "Idle")
            ) : (
              t("Cloud computer")
            )}
          </Text>
        </View>
        {inControl ? (
          <Button
            variant="small"
            title={t("Hand back")}
            disabled={handingBack}
            onPress={handBack}
          />
        ) : (
          <Button
            variant="small"
            title={t("Take over")}
            disabled={down || taking}
            onPress={takeOver}
          />
        )}
      </TopPill>
      {inControl || !down ? (
        <Caption
          bottom={bottom + 66}
          text={t(
            inControl
              ? "Tap to click · use the keyboard button to type"
              : taken
                ? "Someone else is in control · you can watch"
                : "Watching · view only",
          )}
        />
      ) : null}
      {inControl ? (
        <GlassPill h={50} style={[styles.tools, { bottom }]}>
          <ToolButton
            icon="keyboard"
            label={t("Keyboard")}
            disabled={live.conn !== "ok"}
            onPress={() => web.current?.keyboard()}
          />
          <ToolButton icon="refresh" label={t("Reconnect")} onPress={retry} />
        </GlassPill>
      ) : null}
    </Page>
  );
}

/**
 * The keyboard's room is the padding of a page, which moves nothing that is placed from its lower end. So that
 * stands in a view of its own, except toasts, which keep clear of the keyboard by themselves.
 */
function Page({ children }: { children: ReactNode }) {
  const { color } = useTheme();
  return (
    <KeyboardAvoidingPage style={[styles.page, { backgroundColor: color.canvas }]}>
      <View style={styles.page}>{children}</View>
      <ToastHost />
    </KeyboardAvoidingPage>
  );
}

/**
 * Holds the desktop: wider than the window for whoever watches, and whole for whoever controls it.
 * Both are the same views, or the live page would load anew in between.
 */
function Stage({ inControl, children }: { inControl: boolean; children: ReactNode }) {
  const { color } = useTheme();
  const { width } = useWindowDimensions();
  const scroller = useRef<ScrollView>(null);
  const boxWidth = inControl ? width : WATCHED_HEIGHT * DESK_ASPECT;
  const offset = Math.max(0, (boxWidth - width) / 2);
  const showMiddle = () => scroller.current?.scrollTo({ x: offset, animated: false });
  useLayoutEffect(showMiddle, [offset]);
  return (
    <ScrollView
      ref={scroller}
      horizontal
      scrollEnabled={!inControl}
      // Whoever has only keys moves it by them.
      tabIndex={inControl ? undefined : 0}
      bounces={false}
      showsHorizontalScrollIndicator={false}
      contentOffset={{ x: offset, y: 0 }}
      // Android scrolls before it lays out the wider desktop, and gets nowhere.
      onContentSizeChange={showMiddle}
      contentContainerStyle={[styles.stage, { minWidth: width }]}
    >
      <View
        style={[
          { width: boxWidth, height: boxWidth / DESK_ASPECT },
          inControl && { borderWidth: BORDER, borderColor: color.warningDot },
        ]}
      >
        {children}
      </View>
    </ScrollView>
  );
}

function TopPill({ children }: { children: ReactNode }) {
  const { skin } = useTheme();
  const { width } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const large = useLargeLetters();
  return (
    <View style={[styles.top, { top: top + (skin === "android" ? 16 : 4) }]}>
      <GlassPill h={48} style={[{ maxWidth: width - 24 }, large && styles.wrapping]}>
        {children}
      </GlassPill>
    </View>
  );
}

function Caption({ text, bottom }: { text: string; bottom: number }) {
  const { color, fonts } = useTheme();
  const look = { color: color.textSecondary, fontFamily: fonts.mono };
  return (
    <View style={[styles.foot, { bottom }]}>
      {/* In a low window it lies over the desktop. */}
      <Text style={[styles.caption, look, { backgroundColor: alpha(color.canvas, 0.8) }]}>
        {text}
      </Text>
    </View>
  );
}

function CloseButton() {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  return (
    <View style={styles.close}>
      <IconButton
        icon={<Close color={color.textHeading} />}
        label={t("Close")}
        onPress={() => navigation.goBack()}
      />
    </View>
  );
}

/** For whoever hands back in a tunnel: the service's answer may be long in coming. */
const LateCloseButton = () => (useLate() ? <CloseButton /> : null);

function Separator() {
  const { color } = useTheme();
  return <Text style={{ color: color.textTertiary }}> · </Text>;
}

/** Apart from the screen, so that its ticks render nothing else. */
function ControlTime({ since }: { since: number | undefined }) {
  const { fonts } = useTheme();
  const now = useNow(500);
  return (
    <Text style={[styles.time, { fontFamily: fonts.mono }]}>
      {clock(since === undefined ? 0 : (now - since) / 1000)}
    </Text>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: "hidden" },
  stage: { alignItems: "center", justifyContent: "center" },
  top: {
    position: "absolute",
    left: 12,
    right: 12,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  wrapping: { flexWrap: "wrap", paddingVertical: 6 },
  state: { flexShrink: 1, flexDirection: "row", alignItems: "center", gap: 6 },
  // Its glyph stands as far from the pill's end as the button on the other side.
  close: { marginLeft: -10, marginRight: -8 },
  status: { flexShrink: 1, fontSize: 14, lineHeight: 18, fontWeight: "500" },
  time: { fontWeight: "700", fontVariant: ["tabular-nums"] },
  foot: {
    position: "absolute",
    left: 16,
    right: 16,
    alignItems: "center",
    pointerEvents: "none",
  },
  caption: {
    textAlign: "center",
    fontSize: 12,
    lineHeight: 16,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
  },
  tools: { position: "absolute", alignSelf: "center" },
});
