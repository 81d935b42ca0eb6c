import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { PlusUi } from "@/data/plan/plusSource";
import { Icon, LiveDot, Pressable, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { DarkScope, useDarkTheme } from "./DarkScope";
import { DeskOverlay } from "./DeskOverlay";
import { type DeskPhase, deskDown } from "./deskPhase";
import { DESK, DESK_ASPECT } from "./deskSizes";
import { GlassPill } from "./GlassPill";
import { Snapshot } from "./Snapshot";

type DeskFrameProps = {
  /** The last snapshot, as an address for an image view. */
  frame: string | undefined;
  phase: DeskPhase;
  /** Absent until it is known. */
  agentBusy: boolean | undefined;
  onExpand?: () => void;
  onRetry?: () => void;
  plus?: PlusUi;
  /** Lies over the snapshot: the live picture. */
  live?: ReactNode;
  /** Width to height. */
  aspect?: number;
  rounded?: boolean;
  /** Its words are for a whole screen. */
  big?: boolean;
};

/** The cloud computer's screen in small, with what there is to say of it. */
export function DeskFrame({
  frame,
  phase,
  agentBusy,
  onExpand,
  live,
  aspect = DESK_ASPECT,
  rounded = true,
  ...overlay
}: DeskFrameProps) {
  const { color } = useTheme();
  const { canvas } = useDarkTheme().color;
  const { cardRadius } = useMetrics();
  const down = deskDown(phase);
  return (
    <View
      style={[
        styles.frame,
        { aspectRatio: aspect, backgroundColor: canvas },
        rounded && { borderRadius: cardRadius, borderWidth: 1, borderColor: color.ring },
      ]}
    >
      <Snapshot frame={frame} />
      {live}
      {onExpand && !down ? (
        // The round button does the same for keyboard and screen reader.
        <Pressable aria-hidden tabIndex={-1} onPress={onExpand} style={StyleSheet.absoluteFill} />
      ) : null}
      <DarkScope>
        <DeskOverlay phase={phase} {...overlay} />
        {down ? null : <Bar taken={phase === "taken"} agentBusy={agentBusy} onExpand={onExpand} />}
      </DarkScope>
    </View>
  );
}

type BarProps = Pick<DeskFrameProps, "agentBusy" | "onExpand"> & { taken: boolean };

function Bar({ taken, agentBusy, onExpand }: BarProps) {
  const { t } = useT();
  const { color, fonts } = useTheme();
  const text = taken ? t("taken over elsewhere") : agentBusy ? t("agent operating") : t("idle");
  return (
    <View style={styles.bar}>
      {taken || agentBusy !== undefined ? (
        <GlassPill style={styles.state}>
          <LiveDot tone={taken ? "warn" : "ok"} />
          <Text
            numberOfLines={1}
            style={[styles.badge, { color: color.textHeading, fontFamily: fonts.mono }]}
          >
            {text}
          </Text>
        </GlassPill>
      ) : null}
      {onExpand ? (
        <GlassPill
          round
          h={DESK.expand}
          label={t("Full screen")}
          onPress={onExpand}
          style={styles.expand}
        >
          <Icon name="expand" size={DESK.expandIcon} color={color.textHeading} />
        </GlassPill>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: "hidden" },
  bar: {
    position: "absolute",
    left: DESK.edge,
    right: DESK.edge,
    bottom: DESK.edge,
    flexDirection: "row",
    alignItems: "center",
    pointerEvents: "box-none",
  },
  // Large letters leave the button beside it its room.
  state: { flexShrink: 1 },
  badge: { flexShrink: 1, fontSize: DESK.badgeFont },
  expand: { marginLeft: "auto" },
});
