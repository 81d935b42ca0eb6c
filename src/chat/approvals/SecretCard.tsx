import { useState } from "react";
import { InlineCard } from "@/design";
import { useT } from "@/i18n/useT";
import { type ApprovalAnswer, takesAnswer } from "./approvalAnswer";
import { CardField } from "./CardField";
import { Actions, CardNote, type CardProps, CardTop, cardName, Status } from "./cardParts";

/**
 * The agent needs a key or a password. It is held only in this component's state and in the request
 * that sends it.
 */
export function SecretCard({ approval, ...answering }: CardProps) {
  const { t } = useT();
  const [secretValue, setSecretValue] = useState("");
  const { env_name, reason, label } = approval.secret_request ?? {};
  const name = label || env_name || t("Secret");
  const provide = (given: ApprovalAnswer) => {
    if (given.decision === "deny" || secretValue) answering.answer(given);
  };
  const given: ApprovalAnswer = { decision: "answer", secretValue };
  return (
    <InlineCard
      name={cardName(t("Needs a secret"), name)}
      spaced
      title={<CardTop icon="key" label={t("Needs a secret")} why={env_name} />}
      body={
        <>
          {reason ? <CardNote>{reason}</CardNote> : null}
          <CardField
            secret
            mono={secretValue !== ""}
            aria-label={name}
            placeholder={name}
            value={secretValue}
            onChangeText={setSecretValue}
            onSubmitEditing={() => provide(given)}
            editable={takesAnswer(answering.state)}
          />
          <Status state={answering.state} />
        </>
      }
    >
      <Actions {...answering} answer={provide} no={t("Deny")} yes={t("Provide")} given={given} />
    </InlineCard>
  );
}
