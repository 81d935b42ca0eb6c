import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { deviceRecogniser } from "./deviceRecogniser";

/**
 * An iPhone's recogniser. A start takes a moment, and first ends what still listens. A stop that comes
 * before that is through brings the event "end", and the start goes on.
 */
const phone = vi.hoisted(() => {
  const listeners = new Map<string, Set<(event: object) => void>>();
  const emit = (name: string) => {
    for (const listener of [...(listeners.get(name) ?? [])]) listener({});
  };
  const end = () => {
    phone.listens = false;
    setTimeout(() => emit("end"), 1);
  };
  const phone = {
    listens: false,
    /** Other apps' sound is off. */
    hasSound: false,
    start() {
      setTimeout(() => {
        if (phone.listens) emit("end");
        phone.listens = true;
        phone.hasSound = true;
        emit("start");
      }, 200);
    },
    stop: end,
    abort: end,
    addListener(name: string, listener: (event: object) => void) {
      const all = listeners.get(name) ?? new Set();
      listeners.set(name, all.add(listener));
      return { remove: () => all.delete(listener) };
    },
    requestPermissionsAsync: async () => ({ granted: true }),
    setAudioSessionActiveIOS(active: boolean) {
      phone.hasSound = active;
    },
  };
  return phone;
});

vi.mock("expo-speech-recognition", () => ({ ExpoSpeechRecognitionModule: phone }));
vi.mock("react-native", () => ({ Platform: { OS: "ios" } }));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function start() {
  const prepared = deviceRecogniser.prepare();
  await vi.advanceTimersByTimeAsync(300);
  expect(await prepared).toBe(true);
  const events = { onResult() {}, onVolume() {}, onError() {}, onEnd: vi.fn() };
  return { ...deviceRecogniser.start("en-US", events), ended: events.onEnd };
}

test.each(["stop", "abort"] as const)(
  "after an early %s the microphone is off, and the next dictation goes on",
  async (way) => {
    const first = await start();
    first[way]();
    const second = await start();
    expect(first.ended).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(1000);
    expect(phone.listens).toBe(true);
    expect(second.ended).not.toHaveBeenCalled();

    second[way]();
    await vi.advanceTimersByTimeAsync(1000);
    expect(second.ended).toHaveBeenCalledOnce();
    expect([phone.listens, phone.hasSound]).toEqual([false, false]);

    (await start())[way]();
    await vi.advanceTimersByTimeAsync(1000);
    expect([phone.listens, phone.hasSound]).toEqual([false, false]);
  },
);
