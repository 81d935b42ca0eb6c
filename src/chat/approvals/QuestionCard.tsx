import { useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import {
  Button,
  boxStyle,
  InlineCard,
  NamedGroup,
  pick,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { takesAnswer } from "./approvalAnswer";
import { CardField } from "./CardField";
import { Actions, type CardProps, CardTop, QuestionLine, Status } from "./cardParts";
import { useKeptApprovals } from "./keptApprovals";
import {
  answerOf,
  labelsOf,
  NO_REPLY,
  type Question,
  questionsOf,
  type Reply,
  takesText,
  withPick,
} from "./questions";

/** One question of the agent, or several that are answered together. */
export function QuestionCard({
  approval,
  approvalId,
  ...answering
}: CardProps & { approvalId: string }) {
  const { t } = useT();
  const { space } = useTheme();
  const kept = useKeptApprovals().of(approvalId);
  const [replies, setReplies] = useState(() => kept.replies);
  const questions = questionsOf(approval);
  const hasHeaders = questions.length > 1 || Boolean(questions[0]?.header);

  const change = (at: number, reply: Reply) => {
    const next = questions.map((_, index) => (index === at ? reply : (replies[index] ?? NO_REPLY)));
    setReplies(next);
    kept.keepReplies(questions, next);
  };
  return (
    <InlineCard
      name={(questions.length === 1 && questions[0]?.question) || t("Question for you")}
      spaced
      title={
        <View style={hasHeaders && { gap: space(3) }}>
          <CardTop icon="info" label={t("Question for you")} />
          <View style={{ gap: space(6) }}>
            {questions.map((question, at) => (
              <QuestionBody
                key={question.question_id}
                question={question}
                name={questions.length > 1 ? question.question : undefined}
                hasHeader={hasHeaders}
                reply={replies[at] ?? NO_REPLY}
                onChange={(reply) => change(at, reply)}
                disabled={!takesAnswer(answering.state)}
              />
            ))}
          </View>
        </View>
      }
      body={<Status state={answering.state} />}
    >
      <Actions
        {...answering}
        no={t("Skip")}
        yes={t("Submit")}
        given={answerOf(questions, replies)}
      />
    </InlineCard>
  );
}

type QuestionBodyProps = {
  question: Question;
  /** Where the card's own name doesn't tell what is asked. */
  name: string | undefined;
  hasHeader: boolean;
  reply: Reply;
  onChange(reply: Reply): void;
  disabled: boolean;
};

function QuestionBody({ question, name, hasHeader, reply, onChange, disabled }: QuestionBodyProps) {
  const theme = useTheme();
  const { t } = useT();
  const { why, actions } = pick(useSpec("run-approval")).parts;
  const labels = labelsOf(question);
  return (
    <NamedGroup name={name} style={{ gap: theme.space(3) }}>
      <View>
        {hasHeader ? <Text style={textStyle(why?.text, theme)}>{question.header}</Text> : null}
        <QuestionLine>{question.question}</QuestionLine>
      </View>
      {labels.length > 0 ? (
        <View style={[styles.options, boxStyle(actions, theme)]}>
          {labels.map((label) => {
            const chosen = reply.picked.includes(label);
            return (
              <Button
                key={label}
                variant={chosen ? "filled" : "secondary"}
                size="small"
                title={label}
                wraps
                chosen={chosen}
                style={chosen && styles.chosen}
                disabled={disabled}
                onPress={() => onChange(withPick(question, reply, label))}
              />
            );
          })}
        </View>
      ) : null}
      {takesText(question) ? (
        <CardField
          secret={question.secret}
          aria-label={t("Type your answer")}
          placeholder={t("Type your answer")}
          value={reply.text}
          onChangeText={(text) => onChange({ ...reply, text })}
          editable={!disabled}
        />
      ) : null}
    </NamedGroup>
  );
}

const styles = StyleSheet.create({
  options: { flexDirection: "row", flexWrap: "wrap" },
  // An invisible border keeps the size of an outlined option, so that a pick moves none of the
  // others.
  chosen: { borderWidth: 1, borderColor: "transparent" },
});
