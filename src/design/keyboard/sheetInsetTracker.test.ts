import { expect, test } from "vitest";
import { createSheetInsetTracker } from "./sheetInsetTracker";

/** A container whose measurements are answered by hand, as the platform answers later. */
function track(reserve = 0) {
  const answers: ((bottom: number) => void)[] = [];
  const commits: [number, string | undefined][] = [];
  const tracker = createSheetInsetTracker<string>({
    measure: (done) => answers.push(done),
    reserve: () => reserve,
    commit: (inset, event) => commits.push([inset, event]),
  });
  return { tracker, commits, answer: (at: number, bottom: number) => answers[at]?.(bottom) };
}

test.each([
  ["the keyboard over the page's end", 0, 800, 300],
  ["an end that may be covered in part", 34, 800, 266],
  ["a page that the system made smaller already", 0, 500, 0],
])("keeps %s free", (_case, reserve, bottom, inset) => {
  const { tracker, commits, answer } = track(reserve);
  tracker.keyboard(500);
  answer(0, bottom);
  expect(commits).toEqual([[inset, undefined]]);
});

test("a late answer counts for nothing, and the last one moves along with the keyboard", () => {
  const { tracker, commits, answer } = track();
  tracker.keyboard(500, "rise");
  tracker.relayout();
  answer(0, 800);
  answer(1, 820);
  tracker.keyboard(Number.POSITIVE_INFINITY);
  tracker.stop();
  answer(2, 820);
  expect(commits).toEqual([[320, "rise"]]);
});
