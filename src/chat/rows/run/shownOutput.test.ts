import { expect, test } from "vitest";
import { shownOutput } from "./shownOutput";

test.each([
  ["colours", "\u001b[2m Files \u001b[22m \u001b[1;32m3 passed\u001b(B\u001b[m", "Files  3 passed"],
  ["links", "see \u001b]8;;https://a.io\u001b\\the log\u001b]8;;\u0007.", "see the log."],
  ["codes that are cut off", "a \u001b]8;;htt\nb \u001b[3", "a \nb"],
  ["nothing but codes", "\u001b[H\u001b[2J\n", ""],
  ["a progress bar", "get\n  10%\r  55%\r  \u001b[K100%\r\ngot it", "get\n  100%\ngot it"],
  [
    "npm’s spinner",
    "⠙\u001b[1G\u001b[0K⠹\u001b[1G\u001b[0K\r\nup to date\r\n⠹\u001b[1G\u001b[0K",
    "up to date",
  ],
  ["a long one", `${"10%\r".repeat(300_000)}100%\n\ndone`, "100%\n\ndone"],
  ["lines as Windows ends them", "one\r\n\r\n\ttwo\r\n", "one\n\n\ttwo"],
  [
    "the same in a diff that git has coloured",
    "\u001b[31m-two\u001b[m\r\n\u001b[32m+\u001b[m\u001b[32m2\u001b[m\u001b[41m  \r\u001b[m\n\u001b[32m+3\r\u001b[m\r\n",
    "-two\n+2\n+3",
  ],
  ["something else than a text", { ok: true }, ""],
])("%s", (_name, output, shown) => {
  expect(shownOutput(output)).toBe(shown);
});
