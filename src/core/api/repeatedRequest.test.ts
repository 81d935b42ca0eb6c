import { expect, test } from "vitest";
import { ApiError, NetworkError } from "./errors";
import { RepeatedRequest } from "./repeatedRequest";

test("a request keeps its key as long as its answer is missing and it stays the same", async () => {
  let ids = 0;
  const requests = new RepeatedRequest(() => `key ${++ids}`);
  const keys: string[] = [];
  const ask = (name: string, failure?: Error) =>
    requests
      .send({ name }, async (key) => {
        keys.push(key);
        if (failure) throw failure;
      })
      .catch(() => {});
  await ask("a", new NetworkError());
  await ask("a", new ApiError("INTERNAL", "", 500));
  await ask("a");
  await ask("a", new ApiError("CONFLICT", "", 409));
  await ask("a", new NetworkError());
  await ask("b");
  expect(keys).toEqual(["key 1", "key 1", "key 1", "key 2", "key 3", "key 4"]);
});
