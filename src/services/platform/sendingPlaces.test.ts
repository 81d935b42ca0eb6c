import { expect, onTestFinished, test, vi } from "vitest";
import { AbortFlag } from "@/core/api/abortFlag";
import { HttpAbortError } from "@/core/api/errors";
import { SendingPlaces } from "./sendingPlaces";

/** Requests by name, each under way until the test ends it. */
function setUp() {
  const places = new SendingPlaces();
  const underWay = new Map<string, () => void>();
  const settle = () => new Promise((done) => setImmediate(done));
  return {
    async send(name: string, options: { urgent?: boolean; signal?: AbortFlag } = {}) {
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

test("an urgent request finds a free place, however many others there are", async () => {
  const { send, end, underWay } = setUp();
  for (const name of "abcdef") await send(name);
  expect(underWay()).toBe("a b c d");
  await send("U", { urgent: true });
  expect(underWay()).toBe("a b c d U");
  await send("V", { urgent: true });
  await end("a");
  expect(underWay()).toBe("b c d U V");
  await end("U");
  expect(underWay()).toBe("b c d V");
  await send("W", { urgent: true });
  expect(underWay()).toBe("b c d V W");
  await end("V");
  await end("W");
  expect(underWay()).toBe("b c d e");
});

test("a request that is aborted while it waits lets the next one pass, and is never sent", async () => {
  const { send, end, underWay } = setUp();
  for (const name of "abcd") await send(name);
  const signal = new AbortFlag();
  const { reply } = await send("e", { signal });
  await send("f");
  signal.abort();
  await expect(reply).rejects.toThrow(HttpAbortError);
  await end("a");
  expect(underWay()).toBe("b c d f");
});

test("requests that hang keep others waiting for ten seconds at most", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const { send, end, underWay } = setUp();
  for (const name of "abcdefghi") await send(name);
  await vi.advanceTimersByTimeAsync(9999);
  expect(underWay()).toBe("a b c d");
  await vi.advanceTimersByTimeAsync(1);
  expect(underWay()).toBe("a b c d e f g h");
  await end("a");
  expect(underWay()).toBe("b c d e f g h");
});
