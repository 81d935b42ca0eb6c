import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { HIDDEN_IN_PROSE, UNKNOWN } from "@/core/invisible";
import { boxStyle, InlineCard, pick, textStyle, Unfolding, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { ApprovalRequest } from "@/timeline/fold/eventPayloads";
import { MonoChip } from "../parts/MonoChip";
import { Actions, type CardProps, CardTop, cardName, Status } from "./cardParts";
import { mailService } from "./mailService";

const FOLDED_LINES = 3;

/** The agent wants to send an email in the user's name. */
export function MailCard({ approval, ...answering }: CardProps) {
  const { t } = useT();
  const question = t("Send this email?");
  return (
    <InlineCard
      name={cardName(question, approval.action?.subject)}
      spaced
      title={<CardTop icon="envelope" label={question} why={mailService(approval)} mono />}
      body={
        <>
          <MailBody approval={approval} />
          <Status state={answering.state} />
        </>
      }
    >
      <Actions {...answering} no={t("Don’t send")} yes={t("Send")} given={{ decision: "allow" }} />
    </InlineCard>
  );
}

function MailBody({ approval: { action, detail } }: { approval: ApprovalRequest }) {
  const theme = useTheme();
  const { t } = useT();
  const spec = useSpec("chat-extras");
  const meta = pick(spec, "mail-meta").root;
  const body = pick(spec, "mail-body").root;
  return (
    <View style={{ gap: theme.space(3) }}>
      <View style={{ gap: theme.space(1) }}>
        <MailLine name={t("To")}>
          <View style={[styles.value, styles.chips, { gap: theme.space(1) }]}>
            {[...new Set(action?.to)].map((address) => (
              <MonoChip key={address} whole>
                {address.replace(HIDDEN_IN_PROSE, UNKNOWN)}
              </MonoChip>
            ))}
          </View>
        </MailLine>
        {action?.subject ? (
          <MailLine name={t("Subject")}>
            <Text style={[styles.value, textStyle({ ...meta.text, weight: 600 }, theme)]}>
              {action.subject.replace(HIDDEN_IN_PROSE, UNKNOWN)}
            </Text>
          </MailLine>
        ) : null}
      </View>
      {detail ? (
        <Unfolding lines={FOLDED_LINES} look={body.text} style={boxStyle(body, theme)}>
          {detail}
        </Unfolding>
      ) : null}
    </View>
  );
}

function MailLine({ name, children }: { name: string; children: ReactNode }) {
  const theme = useTheme();
  const { root, parts } = pick(useSpec("chat-extras"), "mail-meta");
  return (
    <View style={[styles.line, boxStyle(root, theme)]}>
      <Text style={[textStyle(parts.key?.text, theme), { minWidth: parts.key?.w }]}>{name}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "baseline" },
  value: { flex: 1, minWidth: 0 },
  chips: { flexDirection: "row", flexWrap: "wrap" },
});
