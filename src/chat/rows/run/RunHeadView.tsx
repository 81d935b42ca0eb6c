import { memo } from "react";
import { StyleSheet, Text } from "react-native";
import { useServiceNow } from "@/common/format/useServiceNow";
import {
  Icon,
  LARGE_LETTERS,
  pick,
  textStyle,
  touchSlop,
  useSpec,
  useTheme,
  type VariantName,
} from "@/design";
import { useT } from "@/i18n/useT";
import { type RunState, runElapsedMs, runState } from "@/timeline/labels/runHead";
import { Disclosure } from "../../parts/Disclosure";
import { PressRow } from "../../parts/PressRow";
import { Shimmer } from "../../parts/Shimmer";
import type { RunHeadViewProps } from "../rowProps";
import { useRunFold } from "../runFold";
import { fmtTimer } from "../stepTimes";
import { runHeadText } from "./runHeadText";

/**
 * The state of the agent's work on a turn, and how long it has taken. A press folds the work away.
 */
export const RunHeadView = memo(function RunHeadView({ row }: RunHeadViewProps) {
  const theme = useTheme();
  const translator = useT();
  const fold = useRunFold();
  const live = fold.isLive(row);
  const state = runState(live, row.end, row.requests);
  const now = useServiceNow(1000, state === "run");
  const elapsed = runElapsedMs(row, state, now);

  const spec = useSpec("run-head");
  const { root, parts } = pick(spec, LOOKS[state] ?? "done");
  const label = textStyle(parts.label?.text, theme);
  const time = parts.time?.text ?? pick(spec, "live").parts.time?.text;
  const timer =
    elapsed === undefined ? null : (
      <Text maxFontSizeMultiplier={LARGE_LETTERS} style={textStyle(time, theme)}>
        {fmtTimer(elapsed)}
      </Text>
    );
  const text = runHeadText(state, elapsed, translator);
  const folds = row.process.length > 0;
  const isOpen = fold.isOpen(row);
  return (
    <PressRow
      onPress={folds ? () => fold.toggle(row) : undefined}
      expanded={isOpen}
      hitSlop={isOpen ? ABOVE : touchSlop(theme, { h: root.h })}
      style={[styles.head, { minHeight: root.h, gap: typeof root.gap === "number" ? root.gap : 0 }]}
    >
      {state === "run" ? (
        <>
          <Shimmer style={label}>{text}</Shimmer>
          {timer}
        </>
      ) : state === "wait" ? (
        <>
          <Icon name="shield" size={parts.label?.text?.size} color={theme.color.warningText} />
          <Text numberOfLines={1} style={[styles.label, label, { color: theme.color.warningText }]}>
            {text}
          </Text>
          {timer}
        </>
      ) : (
        <Text numberOfLines={1} style={[styles.label, label]}>
          {text}
        </Text>
      )}
      {folds ? <Disclosure open={isOpen} size={parts.chevron?.icon?.size} /> : null}
    </PressRow>
  );
});

const LOOKS: Partial<Record<RunState, VariantName<"run-head">>> = { run: "live", wait: "wait" };

/** The first step stands right beneath an open one. */
const ABOVE = { top: 8 };

const styles = StyleSheet.create({
  head: { alignSelf: "flex-start", maxWidth: "100%" },
  label: { flexShrink: 1 },
});
