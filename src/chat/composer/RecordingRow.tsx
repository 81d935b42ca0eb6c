import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendKey } from "@/common/views/SendKey";
import { VoiceAction } from "@/common/voice/VoiceAction";
import { showToast, useBack, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { AttachmentsPart, VoicePart } from "./composerParts";
import { VoiceWaveform } from "./VoiceWaveform";

export type RecordingRowProps = {
  voice: VoicePart;
  attachments?: Pick<AttachmentsPart, "hold">;
  hasContent: boolean;
  /** Without a text it sends the draft. */
  onSend: (spoken?: string) => void;
};

/** Takes the place of the composer's chips while the user speaks. */
export function RecordingRow({ voice, attachments, hasContent, onSend }: RecordingRowProps) {
  const { metrics } = useTheme();
  const { t } = useT();
  /** Dictation is still delivering its last words: a second press would send them twice. */
  const [ending, setEnding] = useState(false);
  const sent = useRef(false);
  const cancelled = useRef(false);
  const cancel = () => {
    cancelled.current = true;
    voice.cancel();
  };
  useBack(() => {
    // What was sent is sent: then Back leaves the chat as usual.
    if (sent.current) return false;
    cancel();
    return true;
  });

  const stop = () => {
    void voice.stop();
    if (!voice.dictates) {
      showToast(t("Voice-to-text isn’t available yet. Your recording wasn’t saved."));
    }
  };
  const send = async () => {
    if (!voice.dictates) return onSend();
    setEnding(true);
    sent.current = true;
    const release = attachments?.hold();
    const spoken = await voice.stop();
    release?.();
    setEnding(false);
    sent.current = false;
    if (!cancelled.current) onSend(spoken);
  };
  return (
    <View style={styles.row}>
      <VoiceAction kind="cancel" on="composer" onPress={cancel} />
      <VoiceWaveform levels={voice.levels} />
      <VoiceAction kind="stop" on="composer" onPress={stop} />
      <SendKey
        kind="send"
        label={t("Send")}
        size={metrics.hit}
        disabled={!hasContent || ending}
        onPress={send}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row", alignItems: "center", gap: 5 },
});
