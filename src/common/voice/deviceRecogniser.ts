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

/** The recognition whose end is still to come. */
let open: { abort(): void; end(): void } | undefined;

/**
 * There is one recogniser, and its events don't say whose they are: a recognition that is still
 * ending would get the words of the next one, and end that with it.
 */
async function vacate() {
  if (!open) return;
  const { abort } = open;
  await new Promise<void>((resolve) => {
    const done = () => {
      clearTimeout(timer);
      ended.remove();
      resolve();
    };
    const timer = setTimeout(done, HANDOVER_MS);
    const ended = speech.addListener("end", done);
    abort();
  });
  open?.end();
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
    // An iPhone that is told to stop while it is only starting says that it has ended, and then listens
    // all the same. So it is told once it listens.
    let listens = Platform.OS !== "ios";
    let waiting: (() => void) | undefined;
    const onceItListens = (tell: () => void) => () => {
      if (listens) tell();
      else waiting = tell;
    };
    const own = {
      abort: onceItListens(() => speech.abort()),
      end() {
        if (open !== own) return;
        open = undefined;
        for (const subscription of subscriptions) subscription.remove();
        giveSoundBack();
        events.onEnd();
      },
    };
    const subscriptions = [
      speech.addListener("start", () => {
        listens = true;
        waiting?.();
      }),
      speech.addListener("result", ({ results, isFinal }) =>
        events.onResult(results[0]?.transcript ?? "", isFinal),
      ),
      speech.addListener("volumechange", ({ value }) => events.onVolume(value)),
      speech.addListener("error", ({ error }) => events.onError(error)),
      speech.addListener("end", own.end),
    ];
    open = own;
    try {
      speech.start({ ...OPTIONS, lang });
    } catch (error) {
      own.end();
      throw error;
    }
    return { stop: onceItListens(() => speech.stop()), abort: own.abort };
  },
};
