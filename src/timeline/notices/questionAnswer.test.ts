import { expect, test } from "vitest";
import { questionAnswerText } from "./questionAnswer";

const answers = (given: unknown) => JSON.stringify({ answers: given });

test.each([
  [
    "options and a text",
    [{ question: "A" }, { question: "B" }],
    answers({ A: ["x ", "", "y"], B: " z " }),
    "x、y；z",
  ],
  [
    "a secret",
    [{ question: "Key", secret: true }, { question: "B" }],
    answers({ Key: "hush", B: "z" }),
    "z",
  ],
  [
    "a secret asked again openly",
    [{ question: "K", secret: true }, { question: "K" }],
    answers({ K: "hush" }),
    undefined,
  ],
  ["no answer to this question", [{ question: "constructor" }], answers({ A: "x" }), undefined],
  ["a list of answers", [{ question: "0" }], answers(["x"]), undefined],
  ["output that is no JSON", [{ question: "A" }], "{ A: x", undefined],
  ["no output", [{ question: "A" }], undefined, undefined],
])("reads %s", (_name, questions, output, text) => {
  expect(questionAnswerText({ questions }, output)).toBe(text);
});

test("the older form asks a single question", () => {
  expect(questionAnswerText({ question: "A", questions: [] }, answers({ A: "x" }))).toBe("x");
});
