import { expect, test } from "vitest";
import { mainlandHint } from "./mainlandHint";

test.each([
  ["the zone alone", { timeZone: "PRC", languages: ["en-US"], utcOffsetMinutes: 0 }, true],
  ["region and offset", { countryCode: "cn", languages: [], utcOffsetMinutes: 480 }, true],
  [
    "region before language",
    { countryCode: "US", languages: ["zh-CN"], utcOffsetMinutes: 480 },
    false,
  ],
  ["language behind a script", { languages: ["zh-Hans-CN"], utcOffsetMinutes: 480 }, true],
  ["travelling", { languages: ["zh-Hans-CN"], utcOffsetMinutes: 540 }, false],
  ["a neighbour on the same offset", { languages: ["en-SG"], utcOffsetMinutes: 480 }, false],
])("%s", (_, hints, expected) => {
  expect(mainlandHint(hints)).toBe(expected);
});
