import { useT } from "@/i18n/useT";
import { Bubble } from "./Bubble";
import { TailCaption } from "./TailCaption";
import { useFoldedText } from "./useFoldedText";

/** What the user has said to an agent that hasn't heard it yet. `dim` if it waits for its turn. */
export function UnsentBubble({ text, dim }: { text: string | undefined; dim?: boolean }) {
  const { t } = useT();
  const { shownText, foldButton } = useFoldedText(text || t("Attachment"));
  return (
    <>
      <Bubble dim={dim}>{shownText}</Bubble>
      {foldButton ? <TailCaption>{foldButton}</TailCaption> : null}
    </>
  );
}
