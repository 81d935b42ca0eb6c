import { expect, test } from "vitest";
import { historyTitle, suggestionsFor, unavailableKey } from "./assistantTexts";

test("titles of earlier chats", () => {
  const long = "x".repeat(80);
  expect(historyTitle(long)).toEqual({ key: long, raw: true });
  expect(historyTitle(`${long}y`).key).toBe(`${"x".repeat(79)}…`);
  const emoji = `${"x".repeat(78)}🐸`;
  expect(historyTitle(`${emoji}y`).key).toBe(`${"x".repeat(78)}…`);
  expect(historyTitle("", " First question ")).toEqual({ key: "First question", raw: true });
  expect(historyTitle("  ", "First question")).toEqual({ key: "New chat", raw: false });
});

test("the plan is a topic only for those who have it", () => {
  expect(
    [undefined, "none", "provisioning", "active"].map(
      (plan) => suggestionsFor(plan as never).length,
    ),
  ).toEqual([3, 3, 4, 4]);
});

test("a reason that this client doesn’t know has a text as well", () => {
  const unknown = "The assistant isn’t available right now.";
  expect(["constructor", undefined].map(unavailableKey)).toEqual([unknown, unknown]);
});
