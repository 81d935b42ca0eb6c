/*
 * Draws one question of the side chat with whatever has come of its answer: the bubble, the tool
 * steps, the markdown output, a shimmer and a failure row. Each part depends on the turn's own
 * data, so the same component serves a turn from the queue to its end. It is memoized: when the
 * list is drawn again, a turn whose props have all kept their identity is skipped.
 */
import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Alert, Button, Icon, pick, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { Markdown } from "../markdown/Markdown";
import { Shimmer } from "../parts/Shimmer";
import { Bubble } from "../rows/user/Bubble";
import { turnFailText } from "./turnFailText";
import { type SideTurn, turnActive } from "./turns";

type Props = {
  turn: SideTurn;
  /** Another answer is under way; the service gives one after another. */
  busy: boolean;
  onRetry: (turn: SideTurn) => void;
  onLink: (url: string) => void;
};

/** A question beside the session, and what has come of it. */
export const Turn = memo(function Turn({ turn, busy, onRetry, onLink }: Props) {
  const theme = useTheme();
  const translator = useT();
  const { color, type } = theme;
  const { maxWidth } = pick(useSpec("user-message")).root;
  const { label } = pick(useSpec("run-action"), "thinking").parts;
  const { body } = pick(useSpec("chat-notice"), "error").parts;
  // `tool_steps` may be absent and then counts as none. The id, the attempt and the output's
  // length make up the markdown hash: the length changes as the answer grows, and the attempt
  // tells a second answer of equal length from the first.
  const { turn_id, attempt, state, input, output, tool_steps = [] } = turn;
  const active = turnActive(turn);
  // Worked out at each render, so a change of language rewords it. Output that came before the
  // failure stays visible above it.
  const failure = state === "failed" ? turnFailText(turn, translator) : null;
  return (
    <View style={styles.turn}>
      {input ? (
        <View style={[styles.question, { maxWidth }]}>
          <Bubble>{input}</Bubble>
        </View>
      ) : null}
      {tool_steps.length > 0 ? (
        <Text numberOfLines={2} style={type.caption}>
          {tool_steps.join(" · ")}
        </Text>
      ) : null}
      {output ? (
        <Markdown
          markdown={output}
          hash={`${turn_id}:${attempt}:${output.length}`}
          done={!active}
          onLink={onLink}
        />
      ) : null}
      {active && !output ? (
        <Shimmer style={[textStyle(label?.text, theme), { color: color.textPrimary }]}>
          {translator.t("Thinking…")}
        </Shimmer>
      ) : null}
      {failure ? (
        <Alert says={failure} style={styles.failure}>
          <Icon name="warn" size={18} color={color.dangerText} />
          <Text style={[textStyle(body?.text, theme), styles.reason, { color: color.dangerText }]}>
            {failure}
          </Text>
          <Button
            variant="secondary"
            size="small"
            title={translator.t("Retry")}
            disabled={busy}
            onPress={() => onRetry(turn)}
          />
        </Alert>
      ) : null}
    </View>
  );
});

const styles = StyleSheet.create({
  turn: { gap: 20 },
  question: { alignSelf: "flex-end" },
  failure: { flexDirection: "row", alignItems: "center", gap: 8 },
  reason: { flex: 1 },
});
