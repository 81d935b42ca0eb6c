import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { WebSource } from "@/timeline/fold/eventPayloads";
import { PressRow } from "../../parts/PressRow";
import { SourceDot } from "./SourceDot";

const DOTS = 4;
const RING = 1.5;

type Props = { sources: readonly WebSource[]; open: boolean; onPress: () => void };

/** How many pages an answer draws on; a press lists them. */
export function SourcesButton({ sources, open, onPress }: Props) {
  const theme = useTheme();
  const { tf } = useT();
  const { root, parts } = pick(useSpec("chat-extras"), "sources");
  const overlap = (parts.avatar?.w ?? 16) / 4;
  return (
    <PressRow
      onPress={onPress}
      expanded={open}
      style={[boxStyle(root, theme), { minHeight: root.h }]}
    >
      <View style={styles.dots}>
        {sources.slice(0, DOTS).map(({ url }, index) => (
          <View
            key={url ?? index}
            style={
              index > 0 && [
                styles.over,
                { marginLeft: -overlap - RING, borderColor: theme.color.canvas },
              ]
            }
          >
            <SourceDot url={url} part={parts.avatar} />
          </View>
        ))}
      </View>
      <Text style={textStyle(root.text, theme)}>
        {tf(counted(sources.length, textKey("{n} source"), textKey("{n} sources")), {
          n: sources.length,
        })}
      </Text>
    </PressRow>
  );
}

const styles = StyleSheet.create({
  dots: { flexDirection: "row", alignItems: "center" },
  over: { borderWidth: RING, borderRadius: 99 },
});
