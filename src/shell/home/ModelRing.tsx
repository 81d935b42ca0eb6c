import { useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Circle, G, Svg } from "react-native-svg";
import {
  browserStyle,
  LARGE_LETTERS,
  picture,
  useShellSpec,
  useTheme,
  useTouchPick,
} from "@/design";
import { useT } from "@/i18n/useT";
import type { UsageSlice } from "./usageReport";
import { ringPick, ringSegments, turnOf } from "./usageRing";

/** The drawing's own units; the ring's side is scaled to them. */
const BOX = 100;
const CENTRE = BOX / 2;
const RADIUS = 40;

const percent = ({ share }: UsageSlice) => Math.round(share * 100);

/** Which models did how much of today. A finger on the ring picks one; a tap on the picked one lets it go. */
export function ModelRing({ parts }: { parts: readonly UsageSlice[] }) {
  const { color } = useTheme();
  const { t } = useT();
  const look = useShellSpec().usage;
  const [picked, setPicked] = useState<number | null>(null);
  const shares = parts.map((part) => part.share);
  const middle = look.ring / 2;
  const touches = useTouchPick({
    picked,
    onPick: setPicked,
    partAt: (x, y) => ringPick(turnOf(x - middle, y - middle), shares),
  });

  const strokes = [color.homeDone, color.homeRunning, color.homeNeeds];
  const around = 2 * Math.PI * RADIUS;
  const shown = parts[picked ?? 0];
  const access = parts.map((part) => `${t(part.label)} ${percent(part)}%`).join(", ");
  return (
    <View
      {...(parts.length > 0 && {
        ...picture(access),
        accessible: true,
        ...touches,
      })}
      style={[{ width: look.ring, height: look.ring }, parts.length > 0 && styles.touchable]}
    >
      <View style={styles.drawing}>
        <Svg width={look.ring} height={look.ring} viewBox={`0 0 ${BOX} ${BOX}`}>
          <Circle
            cx={CENTRE}
            cy={CENTRE}
            r={RADIUS}
            fill="none"
            stroke={color.fillStrong}
            strokeWidth={look.ringStroke}
          />
          <G transform={`rotate(-90 ${CENTRE} ${CENTRE})`}>
            {ringSegments(shares, RADIUS).map(({ index, length, offset }) => (
              <Circle
                key={index}
                cx={CENTRE}
                cy={CENTRE}
                r={RADIUS}
                fill="none"
                stroke={strokes[index % strokes.length]}
                strokeWidth={index === picked ? look.ringStrokeOn : look.ringStroke}
                strokeDasharray={[length, around]}
                strokeDashoffset={offset}
                opacity={picked === null || index === picked ? 1 : 0.3}
              />
            ))}
          </G>
        </Svg>
      </View>
      <View style={[styles.centre, { inset: look.ringInset }]}>
        {shown ? (
          <>
            <Text
              maxFontSizeMultiplier={LARGE_LETTERS}
              style={[styles.share, { fontSize: look.ringCenter, color: color.textHeading }]}
            >
              {percent(shown)}
              <Text style={[styles.sign, { fontSize: look.ringPct, color: color.textTertiary }]}>
                %
              </Text>
            </Text>
            <Text
              numberOfLines={2}
              maxFontSizeMultiplier={LARGE_LETTERS}
              style={[
                styles.label,
                {
                  fontSize: look.ringLabel,
                  lineHeight: Math.round(look.ringLabel * 1.15),
                  color: color.textTertiary,
                },
              ]}
            >
              {t(shown.label)}
            </Text>
          </>
        ) : (
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.share, { fontSize: look.ringCenter, color: color.textQuaternary }]}
          >
            —
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // In the browser the page would else scroll under the finger.
  touchable: browserStyle({ touchAction: "none" }),
  // Touches are counted from the ring's edge, not from that of a segment.
  drawing: { pointerEvents: "none" },
  centre: {
    position: "absolute",
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "none",
  },
  share: { fontWeight: "600", fontVariant: ["tabular-nums"] },
  sign: { fontWeight: "500" },
  // The ring is narrower at the height of the second line.
  label: { marginTop: 2, maxWidth: "70%", textAlign: "center" },
});
