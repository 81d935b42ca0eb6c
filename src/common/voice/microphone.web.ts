import { decibelsOf } from "./levels";
import type { AudioFile, Microphone } from "./microphonePort";

const BUFFER_MS = 100;

const openStream = () => navigator.mediaDevices.getUserMedia({ audio: true });

function release(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop();
}

type Input = { stream: MediaStream; samples(): Float32Array; close(): void };

/** Opens the microphone for `use`, and closes it again if that fails. */
async function withInput<T>(use: (input: Input) => T): Promise<T> {
  const stream = await openStream();
  let context: AudioContext | undefined;
  const close = () => {
    release(stream);
    void context?.close();
  };
  try {
    context = new AudioContext();
    const analyser = context.createAnalyser();
    context.createMediaStreamSource(stream).connect(analyser);
    const buffer = new Float32Array(analyser.fftSize);
    const samples = () => {
      analyser.getFloatTimeDomainData(buffer);
      return buffer;
    };
    return use({ stream, samples, close });
  } catch (error) {
    close();
    throw error;
  }
}

/** Each browser writes a container of its own, and names it with its codecs. */
function fileOf(sound: Blob): AudioFile {
  const type = sound.type.replace(/;.*/, "");
  const container = type.replace(/.*\//, "");
  return {
    uri: URL.createObjectURL(sound),
    type,
    extension: container === "mp4" ? "m4a" : container,
  };
}

export const microphone: Microphone = {
  async requestPermission() {
    // A page has no settings to send anybody to.
    const canAskAgain = true;
    try {
      release(await openStream());
      return { granted: true, canAskAgain };
    } catch (error) {
      // A missing or busy microphone is no refusal: the start will say that it failed.
      return { granted: (error as Error).name !== "NotAllowedError", canAskAgain };
    }
  },

  listen: (onSamples) =>
    withInput(({ samples, close }) => {
      const timer = setInterval(() => onSamples(samples()), BUFFER_MS);
      return () => {
        clearInterval(timer);
        close();
      };
    }),

  record: () =>
    withInput(({ stream, samples, close }) => {
      const recorder = new MediaRecorder(stream);
      // Comes once, at the end; also when the microphone is pulled out.
      const written = new Promise<Blob>((resolve) => {
        recorder.ondataavailable = ({ data }) => resolve(data);
      });
      recorder.start();
      const began = performance.now();
      const end = () => {
        recorder.stop();
        close();
      };
      return {
        status: () => ({ durationMs: performance.now() - began, decibels: decibelsOf(samples()) }),
        async finish() {
          end();
          const sound = await written;
          return sound.size > 0 ? fileOf(sound) : undefined;
        },
        discard: async () => end(),
      };
    }),
};
