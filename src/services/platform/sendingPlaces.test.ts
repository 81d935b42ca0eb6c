import { expect, onTestFinished, test, vi } from "vitest";
import { AbortFlag } from "@/core/api/abortFlag";
import { HttpAbortError } from "@/core/api/errors";
import type { Urgency } from "@/core/contract/entry";
import { SendingPlaces } from "./sendingPlaces";

/** Requests by name, each under way until the test ends it. */
function setUp() {
  const places = new SendingPlaces();
  const underWay = new Map<string, () => void>();
  const settle = () => new Promise((done) => setImmediate(done));
  return {
    async send(name: string, options: { urgency?: Urgency; signal?: AbortFlag } = {}) {
      const reply = places.run(
        () => new Promise<void>((end) => void underWay.set(name, end)),
        options,
      );
      reply.catch(() => {});
      await settle();
      return { reply };
    },
    async end(name: string) {
      underWay.get(name)?.();
      underWay.delete(name);
      await settle();
    },
    underWay: () => [...underWay.keys()].join(" "),
  };
}

test("each urgency finds a free place, however many less urgent requests there are", async () => {
  const { send, end, underWay } = setUp();
  for (const urgency of [0, 1, 2, 3] as const) {
    for (const nth of "abcdef") await send(`${nth}${urgency}`, { urgency });
  }
  expect(underWay()).toBe("a0 b0 a1 a2 a3");
  await end("a0");
  expect(underWay()).toBe("b0 a1 a2 a3 b3");
  for (const name of ["a3", "b3", "c3", "d3", "e3"]) await end(name);
  expect(underWay()).toBe("b0 a1 a2 f3");
  await end("f3");
  expect(underWay()).toBe("b0 a1 a2 b2");
});

test("a request that is aborted while it waits lets the next one pass, and is never sent", async () => {
  const { send, end, underWay } = setUp();
  for (const name of "abc") await send(name);
  const signal = new AbortFlag();
  const { reply } = await send("d", { signal });
  await send("e");
  signal.abort();
  await expect(reply).rejects.toThrow(HttpAbortError);
  await end("a");
  expect(underWay()).toBe("b c e");
});

test("requests that hang keep others waiting for ten seconds at most", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const { send, end, underWay } = setUp();
  for (const name of "abcdefghi") await send(name);
  await vi.advanceTimersByTimeAsync(9999);
  expect(underWay()).toBe("a b c");
  await vi.advanceTimersByTimeAsync(1);
  expect(underWay()).toBe("a b c d e f");
  await end("a");
  expect(underWay()).toBe("b c d e f");
});
