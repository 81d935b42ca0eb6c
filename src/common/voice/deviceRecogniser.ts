import { ExpoSpeechRecognitionModule } from "expo-speech-recognition";
import type { ExpoSpeechRecognitionModuleType } from "expo-speech-recognition/build/ExpoSpeechRecognitionModule.types";
import { Platform } from "react-native";
import { guarded } from "@/services/guarded";
import type { Recogniser } from "./recogniserPort";

// For the browser, expo-speech-recognition types this export as the class, though it is the
// instance.
const speech = ExpoSpeechRecognitionModule as unknown as ExpoSpeechRecognitionModuleType;

const OPTIONS = {
  interimResults: true,
  continuous: true,
  addsPunctuation: true,
  maxAlternatives: 1,
  requiresOnDeviceRecognition: false,
  volumeChangeEventOptions: { enabled: true, intervalMillis: 100 },
};

const HANDOVER_MS = 1000;

/** Ends the recognition whose end is still to come. */
let endOpen: (() => void) | undefined;

/**
 * There is one recogniser, and its events don't say whose they are: a recognition that is still
 * ending would get the words of the next one, and end that with it.
 */
async function vacate() {
  if (!endOpen) return;
  await new Promise<void>((resolve) => {
    const done = () => {
      clearTimeout(timer);
      ended.remove();
      resolve();
    };
    const timer = setTimeout(done, HANDOVER_MS);
    const ended = speech.addListener("end", done);
    speech.abort();
  });
  endOpen?.();
}

/**
 * On an iPhone expo-speech-recognition interrupts other apps' audio and doesn't release it: their
 * music would stay off.
 */
function giveSoundBack() {
  if (Platform.OS !== "ios") return;
  void guarded(() => speech.setAudioSessionActiveIOS(false, { notifyOthersOnDeactivation: true }));
}

/** The phone's own recogniser, or the browser's. */
export const deviceRecogniser: Recogniser = {
  available: () => speech.isRecognitionAvailable(),
  async prepare() {
    await vacate();
    return (await speech.requestPermissionsAsync()).granted;
  },
  start(lang, events) {
    const end = () => {
      if (endOpen !== end) return;
      endOpen = undefined;
      for (const subscription of subscriptions) subscription.remove();
      giveSoundBack();
      events.onEnd();
    };
    const subscriptions = [
      speech.addListener("result", ({ results, isFinal }) =>
        events.onResult(results[0]?.transcript ?? "", isFinal),
      ),
      speech.addListener("volumechange", ({ value }) => events.onVolume(value)),
      speech.addListener("error", ({ error }) => events.onError(error)),
      speech.addListener("end", end),
    ];
    endOpen = end;
    try {
      speech.start({ ...OPTIONS, lang });
    } catch (error) {
      end();
      throw error;
    }
    return { stop: () => speech.stop(), abort: () => speech.abort() };
  },
};
