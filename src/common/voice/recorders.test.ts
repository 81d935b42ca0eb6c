import { createClock } from "@testing/clock";
import { describe, expect, test } from "vitest";
import { LevelMeter } from "./levelMeter";
import { MemoRecorder, type MemoRecorderPorts } from "./memoRecorder";
import type { AudioFile } from "./microphonePort";

const FILE: AudioFile = { uri: "file:///memo", type: "audio/webm", extension: "webm" };
/** What the microphone takes to open, and a file to be finished. */
const LAG_MS = 50;

function setUp() {
  const clock = createClock();
  const world = {
    here: true,
    permitted: true,
    broken: false,
    file: FILE as AudioFile | undefined,
    open: 0,
    kept: [] as AudioFile[],
    told: [] as string[],
  };
  const lag = () => new Promise<void>((resolve) => clock.scheduler.setTimeout(resolve, LAG_MS));
  const open = async () => {
    await lag();
    if (world.broken) throw new Error("busy");
    world.open += 1;
    return () => {
      world.open -= 1;
    };
  };
  const ports: MemoRecorderPorts = {
    scheduler: clock.scheduler,
    presence: { here: () => world.here, hereAgain: async () => world.here },
    permitted: async () => world.permitted,
    tell: (text) => world.told.push(text),
    keep: (memo) => world.kept.push(memo),
    microphone: {
      requestPermission: async () => ({ granted: true, canAskAgain: true }),
      listen: open,
      async record() {
        const close = await open();
        const began = clock.scheduler.now();
        return {
          status: () => ({ durationMs: clock.scheduler.now() - began, decibels: -30 }),
          discard: async () => close(),
          async finish() {
            close();
            await lag();
            return world.file;
          },
        };
      },
    },
  };
  return { clock, world, ports };
}

describe.each([LevelMeter, MemoRecorder])("$name", (Recorder) => {
  test.each(["stop", "leave", "dispose"] as const)("opens once, and lets go at %s", async (end) => {
    const { clock, world, ports } = setUp();
    const recorder = new Recorder(ports);
    void recorder.start();
    void recorder.start();
    await clock.advance(1000);
    expect([world.open, recorder.active.getState()]).toEqual([1, true]);
    recorder[end]();
    await clock.advance(LAG_MS);
    expect([world.open, recorder.active.getState(), clock.pending()]).toEqual([0, false, 0]);
  });

  test("lets go of a microphone that opens after the user has left", async () => {
    const { clock, world, ports } = setUp();
    const recorder = new Recorder(ports);
    void recorder.start();
    await clock.advance(LAG_MS / 2);
    world.here = false;
    recorder.dispose();
    await clock.advance(LAG_MS);
    expect([world.open, recorder.active.getState()]).toEqual([0, false]);
  });

  test.each([
    [{ permitted: false }, []],
    [{ broken: true }, ["Couldn’t start recording"]],
  ])("stays idle with %j, and can be started later", async (trouble, told) => {
    const { clock, world, ports } = setUp();
    const recorder = new Recorder(ports);
    Object.assign(world, trouble);
    void recorder.start();
    await clock.advance(LAG_MS);
    expect([world.told, recorder.active.getState()]).toEqual([told, false]);
    Object.assign(world, { permitted: true, broken: false });
    void recorder.start();
    await clock.advance(LAG_MS);
    expect(recorder.active.getState()).toBe(true);
  });
});

async function recordFor(ms: number) {
  const { clock, world, ports } = setUp();
  const recorder = new MemoRecorder(ports);
  void recorder.start();
  await clock.advance(LAG_MS + ms);
  return { clock, world, recorder };
}

test.each([
  [600, ["stop"], 1],
  [599, ["stop"], 0],
  [600, ["leave"], 1],
  [600, ["cancel"], 0],
  [600, ["stop", "dispose"], 0],
] as const)("%i ms that end by %j give %i memos", async (ms, ends, memos) => {
  const { clock, world, recorder } = await recordFor(ms);
  for (const end of ends) void recorder[end]();
  await clock.advance(LAG_MS);
  expect([world.kept.length, world.open, world.told]).toEqual([memos, 0, []]);
});

test("a second stop waits for the memo of the first", async () => {
  const { clock, world, recorder } = await recordFor(5000);
  expect(recorder.levels.getState()).toEqual(Array(38).fill(0.5));
  void recorder.stop();
  const kept = recorder.stop().then(() => [...world.kept]);
  await clock.advance(LAG_MS);
  expect(await kept).toEqual([FILE]);
});

test("a recording of which no file came is not passed over in silence", async () => {
  const { clock, world, recorder } = await recordFor(1000);
  world.file = undefined;
  void recorder.stop();
  await clock.advance(LAG_MS);
  expect(world.told).toEqual(["Couldn’t save the recording"]);
});
