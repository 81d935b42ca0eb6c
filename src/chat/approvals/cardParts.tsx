import { StyleSheet, Text, View } from "react-native";
import {
  Alert,
  Button,
  boxStyle,
  GIVES_WAY,
  Icon,
  type IconName,
  pick,
  Spinner,
  SplitLine,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import type { ApprovalRequest } from "@/timeline/fold/eventPayloads";
import { cutText } from "@/timeline/text/cutText";
import { oneLine } from "../parts/oneLine";
import { chatErrorText } from "../session/chatErrorText";
import {
  type Answering,
  type ApprovalAnswer,
  type ApprovalAnswerState,
  takesAnswer,
} from "./approvalAnswer";

/* What the cards of waiting requests are made of. */

export type CardProps = Answering & { approval: ApprovalRequest };

const useLook = () => pick(useSpec("run-approval")).parts;

/** More would be tiring to hear after each button. */
const HEARD = 80;

/** What a card asks, and about what: three cards may ask "Run this command?" at once. */
export const cardName = (question: string, about = ""): string =>
  `${question} ${cutText(oneLine(about), HEARD)}`.trim();

type CardTopProps = { icon: IconName; label: string; why?: string; mono?: boolean };

/** A card's first line: the kind of request and, at its right end, what it is for. */
export function CardTop({ icon, label, why, mono }: CardTopProps) {
  const theme = useTheme();
  const look = useLook();
  return (
    <View style={[styles.top, boxStyle(look.top, theme), { minHeight: look.top?.h }]}>
      <Icon name={icon} size={look.icon?.icon?.size} color={theme.color.warningText} />
      <SplitLine start={<Text style={textStyle(look.top?.text, theme)}>{label}</Text>}>
        {why ? (
          <Text
            numberOfLines={1}
            style={[GIVES_WAY, textStyle({ ...look.why?.text, mono }, theme)]}
          >
            {why}
          </Text>
        ) : null}
      </SplitLine>
    </View>
  );
}

export function QuestionLine({ children }: { children: string | undefined }) {
  const theme = useTheme();
  const { question } = useLook();
  return (
    <Text style={[boxStyle(question, theme, { margin: true }), textStyle(question?.text, theme)]}>
      {children}
    </Text>
  );
}

/** Supporting words, such as why a secret is needed. */
export function CardNote({ children, color }: { children: string; color?: string }) {
  const theme = useTheme();
  const { root } = pick(useSpec("chat-extras"), "needs-card");
  return <Text style={[textStyle(root.text, theme), color ? { color } : null]}>{children}</Text>;
}

/** Why the answer didn't get through. */
export function Status({ state }: { state: ApprovalAnswerState }) {
  const { color } = useTheme();
  const translator = useT();
  const { t } = translator;
  const alert = (words: string, tone: string) => (
    <Alert says={words}>
      <CardNote color={tone}>{words}</CardNote>
    </Alert>
  );
  if (state.status === "conflict") {
    return alert(t("Handled on another device"), color.textTertiary);
  }
  if (state.status !== "failed") return null;
  return alert(chatErrorText(state.error, translator), color.dangerText);
}

type ActionsProps = Answering & {
  no: string;
  yes: string;
  /** The answer that the confirming button sends; absent while the user hasn't entered one. */
  given: ApprovalAnswer | undefined;
};

/** The card's two buttons. The one that was pressed shows that its answer is on its way. */
export function Actions({ state, answer, no, yes, given }: ActionsProps) {
  const open = takesAnswer(state);
  const sent = state.status === "sending" ? state.decision : undefined;
  const spinner = <Spinner size={14} />;
  return (
    <>
      <Button
        variant="secondary"
        title={no}
        icon={sent === "deny" ? spinner : undefined}
        disabled={!open}
        onPress={() => answer({ decision: "deny" })}
      />
      <Button
        variant="filled"
        title={yes}
        icon={sent && sent !== "deny" ? spinner : undefined}
        disabled={!open || !given}
        onPress={() => given && answer(given)}
      />
    </>
  );
}

type FootLinkProps = Answering & { label: string; given: ApprovalAnswer };

export function FootLink({ state, answer, label, given }: FootLinkProps) {
  return (
    <Button
      variant="link"
      title={label}
      disabled={!takesAnswer(state)}
      onPress={() => answer(given)}
    />
  );
}

const styles = StyleSheet.create({
  top: { flexDirection: "row", alignItems: "center" },
});
