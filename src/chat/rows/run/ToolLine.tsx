import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  LARGE_LETTERS,
  pick,
  Spinner,
  side,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { stepLabelMsg } from "@/timeline/labels/stepLabel";
import type { ToolPayload } from "@/timeline/payloads";
import type { ToolTimes } from "@/timeline/rows/displayRow";
import { Disclosure } from "../../parts/Disclosure";
import { MonoChip } from "../../parts/MonoChip";
import { outlined } from "../../parts/outlined";
import { PressRow } from "../../parts/PressRow";
import { Shimmer } from "../../parts/Shimmer";
import { toolMeta } from "../stepTimes";
import { shownOutput } from "./shownOutput";
import { isFailed, toolObject, toolObjectShort } from "./toolCall";

const OUTPUT_LINES = 40;

type Props = {
  tool: ToolPayload;
  times: Readonly<Record<string, ToolTimes>>;
  live: boolean;
  /** Its output is shown. */
  open: boolean;
  onToggle: () => void;
};

/** One tool call of an opened step. */
export function ToolLine({ tool, times, live, open, onToggle }: Props) {
  const theme = useTheme();
  const { t, zhEn } = useT();
  const { color } = theme;
  const { row, verb, meta } = pick(useSpec("run-tools")).parts;
  const output = shownOutput(tool.output);
  const told = live ? undefined : toolMeta(tool, times);
  const verbText = [styles.verb, textStyle(verb?.text, theme)];
  const [word] = zhEn(stepLabelMsg(tool)).split(" ", 1);
  return (
    <>
      <PressRow
        onPress={output ? onToggle : undefined}
        expanded={output ? open : undefined}
        style={[boxStyle({ gap: row?.gap }, theme), { minHeight: row?.h }]}
      >
        {live ? (
          <Shimmer style={[verbText, { color: color.textPrimary }]}>{t("Running")}</Shimmer>
        ) : (
          <Text
            numberOfLines={1}
            style={[verbText, isFailed(tool) && { color: color.warningText }]}
          >
            {word}
          </Text>
        )}
        <MonoChip>{toolObjectShort(tool)}</MonoChip>
        <View style={styles.spacer} />
        {live ? <Spinner size={13} /> : null}
        {told ? (
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.whole, textStyle(meta?.text, theme)]}
          >
            {told}
          </Text>
        ) : null}
        {output ? <Disclosure open={open} size={11} /> : null}
      </PressRow>
      {output && open ? <ToolOutput command={toolObject(tool)} output={output} /> : null}
    </>
  );
}

function ToolOutput({ command, output }: { command: string; output: string }) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("chat-extras"), "diff-lines");
  return (
    <View style={outlined(root, theme)}>
      <View
        style={[
          boxStyle({ padding: parts.command?.padding }, theme),
          {
            borderBottomWidth: side(parts.command?.borderWidth, 2) ?? 1,
            borderBottomColor: theme.color.borderStrong,
          },
        ]}
      >
        <Text numberOfLines={2} style={textStyle(parts.command?.text, theme)}>
          {command}
        </Text>
      </View>
      <Text selectable numberOfLines={OUTPUT_LINES} style={textStyle(parts.line?.text, theme)}>
        {output}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  spacer: { flexGrow: 1 },
  // These keep their width; the command between them shrinks.
  whole: { flexShrink: 0 },
  // A connector's tool has its name there, of any length. The verbs fit even in the largest letters.
  verb: { flexShrink: 0, maxWidth: "55%" },
});
