/*
 * Drives `createPageExit` with a hand-set clock and a hand-answered question.
 */
import { expect, test } from "vitest";
import { createPageExit } from "./pageExit";

test("a page that opens addresses by itself brings one question, and none right after a refusal", async () => {
  const asked: string[] = [];
  let answer = (_opened: boolean) => {};
  let behind = false;
  let now = 0;
  const exit = createPageExit({
    open: (address) => {
      asked.push(address);
      return new Promise((resolve) => {
        answer = resolve;
      });
    },
    isBehind: () => behind,
    now: () => now,
  });
  // Not awaited: it ends only after `answer`, and meanwhile "b" is dropped.
  const first = exit("a");
  await exit("b");
  answer(false);
  await first;
  // Refused at 0, so requests are ignored while the clock is below 5000.
  now = 4999;
  await exit("c");
  // The refusal is over; only `behind` drops "d".
  now = 5000;
  behind = true;
  await exit("d");
  expect(asked).toEqual(["a"]);

  behind = false;
  const second = exit("e");
  answer(true);
  await second;
  void exit("f");
  expect(asked).toEqual(["a", "e", "f"]);
});
