import { memo } from "react";
import { StyleSheet, Text } from "react-native";
import { useNow } from "@/common/format/useNow";
import { Icon, pick, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { PixelLoader } from "../../parts/PixelLoader";
import { PressRow } from "../../parts/PressRow";
import { Shimmer } from "../../parts/Shimmer";
import type { StreamThinkingViewProps } from "../rowProps";
import { fmtTimer } from "../stepTimes";
import { ThoughtFor } from "./ThinkingView";

/** What the agent thinks right now: the last line of it. */
export const StreamThinkingView = memo(function StreamThinkingView(props: StreamThinkingViewProps) {
  const { text, startedAt, ended, durationMs, initial } = props;
  const theme = useTheme();
  const { t } = useT();
  const now = useNow(1000, !ended);
  const { icon, label } = pick(useSpec("run-action"), "thinking").parts;
  const { time } = pick(useSpec("run-head"), "live").parts;
  const { color } = theme;
  if (ended) return <ThoughtFor text={text} ms={durationMs} />;
  return (
    <PressRow>
      {initial ? (
        <PixelLoader color={color.textTertiary} size={icon?.icon?.size} />
      ) : (
        <Icon name="brain" size={icon?.icon?.size} color={color.textTertiary} />
      )}
      <Shimmer
        style={[styles.thought, textStyle(label?.text, theme), { color: color.textPrimary }]}
      >
        {lastThought(text) || t("Thinking…")}
      </Shimmer>
      <Text style={textStyle(time?.text, theme)}>{fmtTimer(now - startedAt)}</Text>
    </PressRow>
  );
});

/** Agents set the headings of their thoughts in bold. */
function lastThought(text: string): string {
  const line = text.trimEnd().split("\n").at(-1) ?? "";
  return line.trim().replace(/^\*\*/, "").replace(/\*\*$/, "");
}

const styles = StyleSheet.create({ thought: { flex: 1 } });
