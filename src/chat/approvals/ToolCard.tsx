import { View } from "react-native";
import { InlineCard } from "@/design";
import { useT } from "@/i18n/useT";
import {
  Actions,
  type CardProps,
  CardTop,
  cardName,
  FootLink,
  QuestionLine,
  Status,
} from "./cardParts";

const FOLDED_LINES = 4;

/**
 * The agent wants to run something, or to reach a place that is guarded. A request that doesn't say what it is
 * about can only be allowed once.
 */
export function ToolCard({ approval, ...answering }: CardProps) {
  const { t } = useT();
  const isPlace = approval.kind === "sensitive_path";
  const isCommand = !isPlace && Boolean(approval.detail);
  const known = isPlace ? t("Allow access to this location?") : t("Run this command?");
  const question = approval.detail ? known : t("Allow this?");
  return (
    <InlineCard
      name={cardName(question, approval.detail)}
      spaced
      title={
        <View>
          <CardTop icon="shield" label={t("Needs your OK")} why={approval.tool} />
          <QuestionLine>{question}</QuestionLine>
        </View>
      }
      command={approval.detail}
      commandPrefix={isCommand ? "$" : undefined}
      commandLines={FOLDED_LINES}
      body={<Status state={answering.state} />}
      footer={
        isCommand ? (
          <FootLink
            {...answering}
            label={t("Auto-approve for this session")}
            given={{ decision: "allow", scope: "session" }}
          />
        ) : undefined
      }
    >
      <Actions {...answering} no={t("Deny")} yes={t("Approve")} given={{ decision: "allow" }} />
    </InlineCard>
  );
}
