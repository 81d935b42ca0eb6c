import { expect, test } from "vitest";
import { contextFraction, sendButton, sendMode } from "./sendRules";

test.each([
  ["an idle agent", false, true, "steer", "send"],
  ["a working one", true, true, "queue", "queue"],
  ["one that takes messages in between", true, true, "steer", "steer"],
  ["one that can’t", true, false, "steer", "queue"],
] as const)("a message to %s", (_case, running, steers, delivery, mode) => {
  expect(sendMode(running, steers, delivery)).toBe(mode);
});

test("the button stops only while there is nothing to send", () => {
  const buttons = [sendButton(true, false), sendButton(true, true), sendButton(false, false)];
  expect(buttons).toEqual(["stop", "send", "send"]);
});

test.each([
  [undefined, 200_000, undefined],
  [0, 200_000, undefined],
  [5, 0, undefined],
  [50_000, 200_000, 0.25],
  [300_000, 200_000, 1],
])("%s tokens of %s", (used, window, fraction) => {
  expect(contextFraction(used, window)).toBe(fraction);
});
