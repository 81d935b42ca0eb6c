import {
  AudioModule,
  RecordingPresets,
  requestRecordingPermissionsAsync,
  setAudioModeAsync,
  setIsAudioActiveAsync,
} from "expo-audio";
import { Platform } from "react-native";
import { guarded } from "@/services/guarded";
import { cachedFiles } from "@/services/platform/files/cachedFiles";
import type { Microphone } from "./microphonePort";

const PRESET = RecordingPresets.HIGH_QUALITY;
/** The recorder itself knows only the options of its own platform, laid over the shared ones. */
const OPTIONS = {
  ...PRESET,
  ...(Platform.OS === "ios" ? PRESET.ios : PRESET.android),
  isMeteringEnabled: true,
};
/** What that preset writes on both platforms. */
const FORMAT = { type: "audio/mp4", extension: "m4a" };

export const microphone: Microphone = {
  requestPermission: requestRecordingPermissionsAsync,

  async listen(onSamples) {
    const stream = new AudioModule.AudioStream({
      sampleRate: 16_000,
      channels: 1,
      encoding: "float32",
    });
    const buffers = stream.addListener("audioStreamBuffer", ({ data }) =>
      onSamples(new Float32Array(data)),
    );
    const close = () => {
      buffers.remove();
      void guarded(() => stream.stop());
      stream.release();
    };
    try {
      await stream.start();
    } catch (error) {
      close();
      throw error;
    }
    return close;
  },

  async record() {
    const recorder = new AudioModule.AudioRecorder(OPTIONS);
    /** Resolves with the file's address. */
    const close = async () => {
      await guarded(() => recorder.stop());
      const { uri } = recorder;
      recorder.release();
      await guarded(() => setAudioModeAsync({ allowsRecording: false }));
      // A recording interrupts other apps' audio, and an iPhone waits for this before it goes on.
      if (Platform.OS === "ios") await guarded(() => setIsAudioActiveAsync(false));
      return uri;
    };
    const discard = async () => {
      const uri = await close();
      if (uri) await cachedFiles.letGo(uri);
    };
    try {
      await setAudioModeAsync({ allowsRecording: true, playsInSilentMode: true });
      await recorder.prepareToRecordAsync();
      recorder.record();
    } catch (error) {
      await discard();
      throw error;
    }
    return {
      status() {
        const { durationMillis, metering } = recorder.getStatus();
        return { durationMs: durationMillis, decibels: metering };
      },
      async finish() {
        const uri = await close();
        return uri ? { uri, ...FORMAT } : undefined;
      },
      discard,
    };
  },
};
