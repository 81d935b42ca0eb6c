import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Chevron,
  LiveDot,
  NamedGroup,
  Pressable,
  pick,
  rippleOf,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useChatActions } from "../rows/chatActions";
import { CardNote, type CardProps, FootLink, Status } from "./cardParts";

/** The agent has come to something on the cloud computer's screen that only a person can do. */
export function NeedsCard({ approval: { detail }, ...answering }: CardProps) {
  const theme = useTheme();
  const { t } = useT();
  const { openPanel } = useChatActions();
  const { root } = pick(useSpec("chat-extras"), "needs-card");
  const { question, top, link } = pick(useSpec("run-approval")).parts;
  const { chevron } = pick(useSpec("changes-row")).parts;
  const area = boxStyle({ gap: root.gap }, theme);
  const request = t("Agent needs you on the cloud computer");
  return (
    <NamedGroup name={request} style={boxStyle(root, theme, { margin: true })}>
      <Pressable
        role="button"
        onPress={() => openPanel("computer")}
        ripple={rippleOf(theme)}
        style={area}
      >
        <View style={[styles.line, boxStyle(top, theme)]}>
          <LiveDot tone="warn" />
          <Text style={[styles.title, textStyle(question?.text, theme)]}>{request}</Text>
        </View>
        {detail ? <CardNote>{detail}</CardNote> : null}
        <View style={[styles.line, area, { minHeight: link?.h }]}>
          <Text style={textStyle(link?.text, theme)}>{t("Open live view")}</Text>
          <Chevron size={chevron?.icon?.size} color={theme.color.accentText} />
        </View>
        <Status state={answering.state} />
      </Pressable>
      <View style={styles.foot}>
        <FootLink {...answering} label={t("Done")} given={{ decision: "allow" }} />
      </View>
    </NamedGroup>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center" },
  title: { flex: 1 },
  foot: { alignItems: "center" },
});
