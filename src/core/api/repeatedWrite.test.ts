import { expect, test } from "vitest";
import { ApiError, NetworkError, toApiError } from "./errors";
import { RepeatedWrite } from "./repeatedWrite";

const WORD_OF_A_PROXY = toApiError(403, "<html>");

test("a write keeps its key as long as its answer is missing and it stays the same", async () => {
  let ids = 0;
  let now = 0;
  const writes = new RepeatedWrite({ randomId: () => `key ${++ids}`, now: () => now }, 1000);
  const ask = async (name: string, failure?: Error) => {
    let key = "";
    await writes
      .send(async (keyFor) => {
        key = keyFor(name);
        if (failure) throw failure;
      })
      .catch(() => {});
    return key;
  };
  for (const [name, failure, key] of [
    ["a", new NetworkError(), "key 1"],
    ["a", new ApiError("INTERNAL", "", 500), "key 1"],
    ["a", WORD_OF_A_PROXY, "key 1"],
    ["a", toApiError(429, { code: "RATE_LIMITED" }), "key 1"],
    ["a", toApiError(401, { code: "UNAUTHENTICATED" }), "key 1"],
    ["a", undefined, "key 1"],
    ["a", toApiError(409, { code: "CONFLICT" }), "key 2"],
    ["a", new NetworkError(), "key 3"],
    ["b", new NetworkError(), "key 4"],
    ["a", new NetworkError(), "key 5"],
  ] as const) {
    expect([name, await ask(name, failure)]).toEqual([name, key]);
  }
  now += 999;
  expect(await ask("a", new NetworkError())).toBe("key 5");
  now += 1;
  expect(await ask("a")).toBe("key 6");
});
