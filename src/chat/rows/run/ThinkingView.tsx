import { memo, useState } from "react";
import { Text, View } from "react-native";
import { boxStyle, Icon, pick, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { Disclosure } from "../../parts/Disclosure";
import { PressRow } from "../../parts/PressRow";
import type { ThinkingViewProps } from "../rowProps";
import { showThought, thoughtSeconds } from "../stepTimes";

/** What the agent thought, with what directly followed it. */
export const ThinkingView = memo(function ThinkingView({ row }: ThinkingViewProps) {
  const { text, durationMs } = row.segment ?? row;
  return <ThoughtFor text={text} ms={durationMs} />;
});

/** Thinking that has ended; nothing when it was too short to tell of. */
export function ThoughtFor({ text, ms }: { text: string; ms: number | undefined }) {
  const theme = useTheme();
  const { tf } = useT();
  const [expanded, setExpanded] = useState(false);
  const { icon, label, chevron } = pick(useSpec("run-action"), "thinking").parts;
  const { root, parts } = pick(useSpec("run-thinking"));
  const { textTertiary } = theme.color;
  if (!showThought(text, ms)) return null;
  return (
    <>
      <PressRow onPress={() => setExpanded(!expanded)} expanded={expanded}>
        <Icon name="brain" size={icon?.icon?.size} color={textTertiary} />
        <Text style={[textStyle(label?.text, theme), { color: textTertiary }]}>
          {tf("Thought for {n} sec", { n: thoughtSeconds(ms) })}
        </Text>
        <Disclosure open={expanded} size={chevron?.icon?.size} color={textTertiary} />
      </PressRow>
      {expanded ? (
        <View style={boxStyle(root, theme, { margin: true })}>
          {linesOf(text).map(({ line, at }) => (
            <Text
              key={at}
              style={[
                textStyle(parts.line?.text, theme),
                boxStyle({ margin: parts.line?.margin }, theme, { margin: true }),
              ]}
            >
              {line}
            </Text>
          ))}
        </View>
      ) : null}
    </>
  );
}

/** The lines that aren't blank, each with its index. */
const linesOf = (text: string) =>
  text.split("\n").flatMap((line, at) => (line.trim() ? [{ line, at }] : []));
