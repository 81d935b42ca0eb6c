import { expect, test, vi } from "vitest";
import { ApiError, NetworkError } from "./errors";
import { saveSetting } from "./saveSetting";

const lost = new NetworkError();
const refused = new ApiError("FORBIDDEN", "no", 403, { code: "FORBIDDEN" });

test.each<[string, unknown, boolean | undefined, unknown, number]>([
  ["a lost reply to what was saved is none", lost, true, { on: true }, 1],
  ["a lost reply to what wasn’t saved is told", lost, false, lost, 1],
  ["so is one after which nothing can be read", lost, undefined, lost, 1],
  ["a refusal needs no look", refused, true, refused, 0],
])("%s", async (_case, failure, stored, end, reads) => {
  const read = vi.fn(async () => {
    if (stored === undefined) throw new NetworkError("still offline");
    return { on: stored };
  });
  const save = () => Promise.reject(failure);
  const saved = saveSetting({ save, read, isSaved: ({ on }) => on });
  expect(await saved.catch((error) => error)).toEqual(end);
  expect(read).toHaveBeenCalledTimes(reads);
});
