import { StyleSheet, View } from "react-native";
import { KeepAwake } from "@/common/views/KeepAwake";
import { VoiceAction } from "@/common/voice/VoiceAction";
import { VoiceWaveform } from "@/common/voice/VoiceWaveform";
import { useBack } from "@/design";
import type { SheetVoice } from "./useSpokenMessage";

/** Takes the place of the footer's chips while the user speaks. `busy`: Start waits for the last words. */
export function RecordingBar({ voice, busy }: { voice: SheetVoice; busy: boolean }) {
  // Ignored while busy: it would not stop the session from starting, only remove the words from its
  // message.
  const cancel = () => {
    if (!busy) voice.cancel();
  };
  useBack(() => {
    cancel();
    return true;
  });
  return (
    <View style={styles.bar}>
      <VoiceAction kind="cancel" on="sheet" onPress={cancel} />
      <VoiceWaveform levels={voice.levels} on="sheet" />
      <VoiceAction kind="stop" on="sheet" onPress={voice.stop} />
      <KeepAwake />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flex: 1, flexDirection: "row", alignItems: "center", gap: 5 },
});
