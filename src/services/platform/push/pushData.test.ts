import { expect, test } from "vitest";
import { normalizeApnsToken } from "./deviceToken";
import { parsePushData, payloadOf } from "./pushData";

test.each([
  ["JSON", '{"ref":"session:s1","count":"12"}', { ref: "session:s1", count: 12 }],
  ["JSON within JSON", JSON.stringify('{"kind":"approval"}'), { kind: "approval" }],
  ["no JSON", "session:s1", undefined],
  ["null", null, undefined],
  ["a list", ["ref"], {}],
  [
    "empty and mistyped texts",
    { kind: "", ref: 7, category: null, notification_id: "n1" },
    { notification_id: "n1" },
  ],
  ["odd numbers", { count: -1.5, badge: "-1" }, { count: -1.5 }],
  ["a number without end", { badge: "9".repeat(400), count: Number.NaN }, {}],
  ["fields that it doesn't know", { ref: "r", url: "x" }, { ref: "r" }],
])("the service's data may be %s", (_, value, data) => {
  expect(parsePushData(value)).toEqual(data);
});

test("data are found wherever the system puts them, the first that can be read", () => {
  const at = (data: unknown, trigger: unknown) =>
    payloadOf({ request: { identifier: "1", content: { data }, trigger } })?.ref;
  const [apple, content, google] = ["apple", "content", "google"].map((ref) => ({ wb: { ref } }));
  const remoteMessage = { data: google };
  expect(at(content, { payload: apple, remoteMessage })).toBe("apple");
  expect(at(content, { payload: { wb: "{" }, remoteMessage })).toBe("content");
  expect(at({}, { type: "push", remoteMessage })).toBe("google");
  expect([at(null, null), at(undefined, undefined)]).toEqual([undefined, undefined]);
});

test.each([
  [`<${"AB cd ".repeat(16)}>`, "abcd".repeat(16)],
  ["a".repeat(63), undefined],
  ["a".repeat(201), undefined],
  [`${"a".repeat(64)}g`, undefined],
  [undefined, undefined],
])("an address for pushes: %s", (value, token) => {
  expect(normalizeApnsToken(value)).toBe(token);
});
