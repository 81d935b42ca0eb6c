import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { Dictation } from "./dictation";
import { presenceOf } from "./presence";
import type { Recogniser, RecogniserEvents } from "./recogniserPort";

function setUp(changes: Partial<Recogniser> = {}) {
  const clock = createClock();
  const world = { text: "Please", shown: true, app: "active", listening: 0, told: [] as string[] };
  const heard: RecogniserEvents[] = [];
  const watchers = new Set<(state: string) => void>();
  const appState = {
    current: () => world.app,
    onChange(watcher: (state: string) => void) {
      watchers.add(watcher);
      return () => void watchers.delete(watcher);
    },
  };
  const dictation = new Dictation({
    scheduler: clock.scheduler,
    presence: presenceOf(() => world.shown, appState, clock.scheduler),
    tell: (text) => world.told.push(text),
    refused: () => world.told.push("refused"),
    recogniser: {
      available: () => true,
      prepare: async () => true,
      start(_lang, events) {
        heard.push(events);
        world.listening += 1;
        return { stop: () => {}, abort: () => (world.listening -= 1) };
      },
      ...changes,
    },
  });
  const field = { get: () => world.text, set: (text: string) => (world.text = text) };
  return {
    clock,
    world,
    dictation,
    start: () => dictation.start(field, "en-US"),
    events: (run = 0) => heard[run] as RecogniserEvents,
    setApp(state: string) {
      world.app = state;
      for (const watcher of watchers) watcher(state);
    },
  };
}

test("a stop waits for the last words, and gives them to everybody who waits", async () => {
  const { dictation, start, events, world, clock } = setUp();
  expect(await dictation.stop()).toBeUndefined();
  await Promise.all([start(), start()]);
  events().onResult("run the", false);
  expect([world.listening, world.text]).toEqual([1, "Please run the"]);
  const stops = Promise.all([dictation.stop(), dictation.stop()]);
  events().onResult("run the tests.", true);
  events().onEnd();
  expect(await stops).toEqual(["Please run the tests.", "Please run the tests."]);
  expect([dictation.active.getState(), clock.pending()]).toEqual([false, 0]);
});

test("a recogniser that never ends is cut off after three seconds", async () => {
  const { dictation, start, events, world, clock } = setUp();
  await start();
  events().onResult("run", false);
  const stop = dictation.stop();
  await clock.advance(2999);
  expect(dictation.active.getState()).toBe(true);
  await clock.advance(1);
  expect([await stop, world.listening]).toEqual(["Please run", 0]);
});

test.each(["late words", "a cancel"])("what is typed after a stop survives %s", async (what) => {
  const { dictation, start, events, world } = setUp();
  await start();
  events().onResult("run the", false);
  const stop = dictation.stop();
  world.text = "Please run the linter";
  if (what === "a cancel") dictation.cancel();
  events().onResult("run the tests", true);
  expect([world.text, await stop]).toEqual(["Please run the linter", "Please run the linter"]);
  expect(world.listening).toBe(0);
});

test("a cancel takes the words back, and nothing of it reaches the next dictation", async () => {
  const { dictation, start, events, world } = setUp();
  await start();
  events().onResult("run", true);
  dictation.cancel();
  expect([world.text, world.listening]).toEqual(["Please", 0]);
  await start();
  events(0).onResult("late", true);
  events(0).onEnd();
  events(1).onResult("wait", false);
  expect([world.text, dictation.active.getState()]).toEqual(["Please wait", true]);
});

test("a message that waits for its last words still gets its text when the screen goes", async () => {
  const { dictation, start, events, world } = setUp();
  await start();
  events().onResult("run", false);
  const stop = dictation.stop();
  dictation.dispose();
  expect([await stop, world.listening]).toEqual(["Please run", 0]);
});

test.each([
  ["no-speech", []],
  ["not-allowed", ["refused"]],
  ["network", ["Voice input needs a network connection."]],
  ["service-not-allowed", ["Voice input isn’t available for this language on this device."]],
  ["busy", ["Voice input stopped unexpectedly."]],
])("the error %s says %j and ends nothing", async (code, told) => {
  const { dictation, start, events, world } = setUp();
  await start();
  events().onError(code);
  expect([world.told, dictation.active.getState()]).toEqual([told, true]);
});

test("the error “client” is told, unless a stop brings it", async () => {
  const { dictation, start, events, world } = setUp();
  await start();
  events().onError("client");
  const told = ["Voice input stopped unexpectedly."];
  expect(world.told).toEqual(told);
  void dictation.stop();
  events().onError("client");
  expect(world.told).toEqual(told);
  events().onError("network");
  expect(world.told).toHaveLength(2);
});

const fail = () => {
  throw new Error("no");
};

test.each([
  [{ prepare: async () => false }, "refused"],
  [{ prepare: fail }, "Couldn’t start voice input"],
  [{ start: fail }, "Couldn’t start voice input"],
])("a start that fails (%#) says so and leaves nothing running", async (changes, told) => {
  const { dictation, start, world } = setUp(changes);
  await start();
  expect([world.told, dictation.active.getState()]).toEqual([[told], false]);
});

test.each([
  { shown: true, app: "active", listening: 1 },
  { shown: true, app: "background", listening: 0 },
  { shown: false, app: "active", listening: 0 },
])("after the system’s question it listens only to a user who is back: %j", async (then) => {
  const { start, world, clock, setApp } = setUp();
  setApp("inactive");
  void start();
  await clock.advance(200);
  world.shown = then.shown;
  setApp(then.app);
  await clock.advance(2000);
  expect(world.listening).toBe(then.listening);
});
