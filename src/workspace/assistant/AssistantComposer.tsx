/*
 * Draws the question field with its send key and keeps no text itself: edits leave through
 * onChange and come back as text. Sending is disabled while busy or for mere spaces, but the field
 * gets no such limit, so typing can go on.
 */
import { AskBar } from "@/common/views/AskBar";
import { SendKey } from "@/common/views/SendKey";
import { Inset } from "@/design";
import { useT } from "@/i18n/useT";

type Props = {
  text: string;
  onChange: (text: string) => void;
  /** The service hasn't taken the last question yet. */
  busy: boolean;
  onSend: () => void;
};

export function AssistantComposer({ text, onChange, busy, onSend }: Props) {
  const { t } = useT();
  return (
    <Inset>
      <AskBar
        label={t("Ask the assistant")}
        placeholder={t("Ask about your account or computer…")}
        text={text}
        onChange={onChange}
        maxHeight={120}
      >
        <SendKey
          kind="send"
          size={40}
          label={t("Send")}
          disabled={busy || text.trim() === ""}
          onPress={onSend}
        />
      </AskBar>
    </Inset>
  );
}
