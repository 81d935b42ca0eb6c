import { useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { KeepAwake } from "@/common/views/KeepAwake";
import { SendKey } from "@/common/views/SendKey";
import { VoiceAction } from "@/common/voice/VoiceAction";
import { VoiceWaveform } from "@/common/voice/VoiceWaveform";
import { showToast, useBack, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { VoicePart } from "./composerParts";

export type RecordingRowProps = {
  voice: VoicePart;
  hasContent: boolean;
  /** Without a text it sends the draft. */
  onSend: (spoken?: string) => void;
};

/** Takes the place of the composer's chips while the user speaks. */
export function RecordingRow({ voice, hasContent, onSend }: RecordingRowProps) {
  const { metrics } = useTheme();
  const { t } = useT();
  const cancelled = useRef(false);
  const cancel = () => {
    cancelled.current = true;
    voice.cancel();
  };
  /** Under way while dictation delivers its last words: a second press would send them twice. */
  const send = useOneAtATime(async () => {
    if (!voice.dictates) return onSend();
    const spoken = await voice.stop();
    if (!cancelled.current) onSend(spoken);
  });
  useBack(() => {
    // The message is on its way and can't be called back, so Back leaves the chat as usual.
    if (send.underWay) return false;
    cancel();
    return true;
  });

  const stop = () => {
    void voice.stop();
    if (!voice.dictates) {
      showToast(t("Voice-to-text isn’t available yet. Your recording wasn’t saved."));
    }
  };
  return (
    <View style={styles.row}>
      <VoiceAction kind="cancel" on="composer" onPress={cancel} />
      <VoiceWaveform levels={voice.levels} on="composer" />
      <VoiceAction kind="stop" on="composer" onPress={stop} />
      <SendKey
        kind="send"
        label={t("Send")}
        size={metrics.hit}
        disabled={!hasContent || send.underWay}
        onPress={send.run}
      />
      <KeepAwake />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row", alignItems: "center", gap: 5 },
});
