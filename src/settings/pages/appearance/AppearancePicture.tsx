import { Circle, ClipPath, G, Polygon, Rect, Svg } from "react-native-svg";
import { type Family, type Mode, type ThemeSettings, themeFor, useTheme } from "@/design";

type Props = { mode: ThemeSettings["mode"]; family: Family; w?: number; h?: number };

/** The app in small, as a display mode shows it; half light and half dark where the device decides. */
export function AppearancePicture({ mode, family, w = 103, h = 68.7 }: Props) {
  const half = `half-${mode}-${family}`;
  return (
    <Svg width="100%" height="100%" viewBox={`0 0 ${w} ${h}`} preserveAspectRatio="none">
      <MiniWindow mode={mode === "dark" ? "dark" : "light"} family={family} w={w} h={h} />
      {mode === "system" ? (
        <>
          <ClipPath id={half}>
            <Polygon points={`${w},0 ${w},${h} 0,${h}`} />
          </ClipPath>
          <G clipPath={`url(#${half})`}>
            <MiniWindow mode="dark" family={family} w={w} h={h} />
          </G>
        </>
      ) : null}
    </Svg>
  );
}

function MiniWindow({ mode, family, w, h }: { mode: Mode; family: Family; w: number; h: number }) {
  const { color } = themeFor(useTheme().skin, family, mode);
  const line = { x: 16, height: 3, rx: 1.5, fill: color.textSecondary, opacity: 0.45 };
  const inner = w - 14;
  return (
    <>
      <Rect width={w} height={h} fill={color.sidebar} />
      <Rect
        x={7}
        y={7}
        width={inner}
        height={h - 14}
        rx={9}
        fill={color.canvas}
        stroke={color.separator}
        strokeWidth={1}
      />
      <Rect {...line} y={16} width={inner * 0.46} />
      <Rect {...line} y={23} width={inner * 0.32} />
      <Circle cx={w - 20} cy={h - 19} r={5} fill={color.accent} />
    </>
  );
}
