import { type NativeModules, type NativeSide, silent } from "../nativeSide";
import { EventEmitter, SharedObject } from "./core";
import { permission } from "./permission";

export const HEARD = "As in this picture";

/** A recogniser that always hears the same. Android’s ends a stop with an error. */
export function voice(side: NativeSide): NativeModules {
  const speech = new EventEmitter();
  const hear = (isFinal: boolean) =>
    speech.emit("result", { isFinal, results: [{ transcript: HEARD }] });
  const end = () => speech.emit("end", null);
  const later = (work: () => void) => () => void setImmediate(() => side.engine.call(work));

  // React Native's side of the player changes the class, so every app gets its own.
  class AudioPlayer extends SharedObject {
    replace() {}
    setPlaybackRate() {}
  }
  class AudioRecorder extends SharedObject {
    async prepareToRecordAsync() {}
  }

  return {
    ExpoSpeechRecognition: Object.assign(speech, {
      ...silent("setAudioSessionActiveIOS"),
      isRecognitionAvailable: () => true,
      requestPermissionsAsync: permission(side),
      start: later(() => {
        speech.emit("start", null);
        hear(false);
      }),
      stop: later(() => {
        hear(true);
        if (side.device.system === "android") speech.emit("error", { error: "client" });
        end();
      }),
      abort: later(end),
    }),
    ExpoAudio: {
      AudioPlayer,
      AudioRecorder,
    },
  };
}
