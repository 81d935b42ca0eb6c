import { useEffect, useRef, useState } from "react";
import { StyleSheet, useWindowDimensions, type View } from "react-native";
import { Circle, Svg } from "react-native-svg";
import { fmtTokens } from "@/common/format/quantities";
import { announce, Pressable, roundRipple, touchSlop, useBack, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useChipSize } from "./ComposerChip";
import { ContextTip, tipOffset } from "./ContextTip";

const TIP_SHOWN_MS = 4000;
const RADIUS = 8;
const AROUND = 2 * Math.PI * RADIUS;

export type ContextRingProps = {
  /** From 0 to 1. */
  fraction: number;
  /** Tokens. */
  used: number;
  total: number;
};

/** How full the model's context is. A press shows the figures in a tooltip for a while. */
export function ContextRing({ fraction, used, total }: ContextRingProps) {
  const theme = useTheme();
  const { color } = theme;
  const { t, tf } = useT();
  const size = useChipSize();
  const { width } = useWindowDimensions();
  const ring = useRef<View>(null);
  /** Where the tip begins, from the ring's left edge; nothing while it is hidden. */
  const [tipLeft, setTipLeft] = useState<number>();
  const open = tipLeft !== undefined;
  const percent = Math.round(fraction * 100);

  useEffect(() => {
    if (!open) return;
    const timer = setTimeout(() => setTipLeft(undefined), TIP_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [open]);
  useBack(() => {
    setTipLeft(undefined);
    return true;
  }, open);

  const figures = tf("{left}% left ({used} used / {total})", {
    left: 100 - percent,
    used: fmtTokens(used),
    total: fmtTokens(total),
  });
  const toggle = () => {
    if (open) return setTipLeft(undefined);
    ring.current?.measureInWindow((x) => setTipLeft(tipOffset(x, width)));
    announce(figures);
  };
  return (
    <Pressable
      ref={ring}
      role="button"
      aria-label={`${t("Context used")} ${percent}%`}
      aria-expanded={open}
      onPress={toggle}
      hitSlop={touchSlop(theme, { w: size, h: size })}
      ripple={roundRipple(theme, size)}
      style={[styles.ring, { width: size, height: size }]}
    >
      <Svg width={18} height={18} viewBox="0 0 20 20">
        <Circle
          cx={10}
          cy={10}
          r={RADIUS}
          fill="none"
          stroke={color.borderStrong}
          strokeWidth={2.25}
        />
        {fraction > 0 ? (
          <Circle
            cx={10}
            cy={10}
            r={RADIUS}
            fill="none"
            stroke={color.textSecondary}
            strokeWidth={2.25}
            strokeLinecap="round"
            transform="rotate(-90 10 10)"
            {...(fraction < 1 && {
              strokeDasharray: [AROUND, AROUND],
              strokeDashoffset: AROUND * (1 - fraction),
            })}
          />
        ) : null}
      </Svg>
      {open ? <ContextTip left={tipLeft} above={size} figures={figures} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  ring: { flexShrink: 1, alignItems: "center", justifyContent: "center" },
});
