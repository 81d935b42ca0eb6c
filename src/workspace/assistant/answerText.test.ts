/*
 * Checks how an answer's markdown is split into plain text and actions, and which actions are
 * accepted. The first table runs whole answers through splitAnswer; the later tests call
 * readAction directly with single values. The small builders make valid input, so that each case
 * differs from it in the one point its name tells.
 */
import { expect, test } from "vitest";
import { readAction } from "./action";
import { splitAnswer } from "./answerText";

const block = (body: string) => `\`\`\`wb-action\n${body}\n\`\`\``;
/**
 * Has no payload, so it also equals what readAction returns for a page: kind, title and route
 * alone.
 */
const page = (title: string) => ({ kind: "open_page", title, route: "/plus" });
const change = (payload: unknown, title = "Change it") => ({
  kind: "apply_config",
  title,
  payload,
});

// Texts are compared exactly, spaces included. In the first case the space before the block and
// the one after it both stay, since plainText shortens runs of line breaks only. In the case with
// three backticks the JSON is cut off within the title and gives no action, and what follows the
// backticks is kept as text.
test.each([
  {
    of: "two blocks give their actions in order, and the text of neither",
    markdown: `One\n${block(JSON.stringify(page("A")))}\nTwo ${block(JSON.stringify([page("B"), page("C")]))} end`,
    text: "One\n\nTwo  end",
    titles: ["A", "B", "C"],
  },
  {
    of: "an invalid action costs only itself",
    markdown: block(JSON.stringify([{ kind: "open_page", title: "No route" }, page("B")])),
    text: "",
    titles: ["B"],
  },
  { of: "broken JSON disappears", markdown: `Hi\n${block("{nope")}`, text: "Hi", titles: [] },
  {
    of: "three backticks inside a JSON string end the block",
    markdown: `Hi ${block('{"kind":"open_page","title":"a```b","route":"/plus"}')}`,
    text: 'Hi b","route":"/plus"}\n```',
    titles: [],
  },
  {
    of: "an open block is hidden",
    markdown: 'Hi\n```wb-action x\n{"kind"',
    text: "Hi",
    titles: [],
  },
  {
    of: "an opening fence on the last line may still become something else",
    markdown: "Hi\n```wb-action",
    text: "Hi\n```wb-action",
    titles: [],
  },
  {
    of: "marks of emphasis and code go",
    markdown: " **Plus** has __19__ `days`\n\n\n\nleft * 2 ** 3 ",
    text: "Plus has 19 days\n\nleft * 2 ** 3",
    titles: [],
  },
])("$of", ({ markdown, text, titles }) => {
  const answer = splitAnswer(markdown);
  expect(answer.text).toBe(text);
  expect(answer.actions.map(({ title }) => title)).toEqual(titles);
});

// The emoji title is 128 units long as a string but 64 characters by Array.from, which is the
// limit. The model id has 52 characters, more than the 40 that make a long token, but its dot
// isn't among a token's characters.
test.each<[string, unknown]>([
  ["64 characters of two units each", { ...page("🙂".repeat(64)), payload: { tab: 1 } }],
  ["a JSON boolean", change({ byok_fallback_to_platform: true })],
  ["a long model id with a dot", change({ default_model: `${"m".repeat(50)}.1` })],
  ["a help row without a payload", { kind: "contact_support", title: "Write to us" }],
])("an action is taken with %s", (_, value) => {
  expect(readAction(value)).toBeDefined();
});

// The title is trimmed and a page loses its payload. Values of a change become strings, with their
// spaces kept.
test("what a taken action holds", () => {
  expect(readAction({ ...page(" Plus "), payload: { a: "b" } })).toEqual(page("Plus"));
  expect(readAction(change({ byok_fallback_to_platform: true, default_model: " gpt " }))).toEqual(
    change({ byok_fallback_to_platform: "true", default_model: " gpt " }),
  );
});

// JSON.parse is needed for the inherited name, as it makes "__proto__" an own key, where an object
// literal would set the prototype. "a1" twenty times is exactly 40 characters, the shortest long
// token. The secret beside a page counts although a page drops its payload, because the payload is
// read before the kind is looked at.
test.each<[string, unknown]>([
  ["no record", null],
  ["an unknown kind", { kind: "constructor", title: "A" }],
  ["a title of spaces", page("  ")],
  ["a title of 65 characters", page("🙂".repeat(65))],
  ["no payload", { kind: "apply_config", title: "A" }],
  ["an empty payload", change({})],
  ["a payload that is a list", change(["high"])],
  ["a forbidden key among allowed ones", change({ reasoning_effort: "low", instructions: "x" })],
  ["an inherited name as key", change(JSON.parse('{"__proto__":"x"}'))],
  ["an unknown effort", change({ reasoning_effort: "extreme" })],
  ["a model of spaces", change({ default_model: "  " })],
  ["a model of 129 characters", change({ default_model: "a b".repeat(43) })],
  ["a nested value", change({ default_model: { id: "gpt" } })],
  ["a value that looks like a token", change({ default_model: "a1".repeat(20) })],
  ["a secret beside a page", { ...page("Plus"), payload: { key: "sk-live" } }],
  ["a GitHub token", { kind: "handoff_repair", title: "A", payload: { t: "github_pat_1" } }],
])("an action is refused for %s", (_, value) => {
  expect(readAction(value)).toBeUndefined();
});

test("secrets are told by upper and lower case", () => {
  const taken = ["AKIA1", "akia1", "xoxp-1", "SK-1", "pk_", "pk__1"].filter((default_model) =>
    readAction(change({ default_model })),
  );
  // After a prefix at most one "-" or "_" may come, and then a letter or digit must follow. "pk_"
  // ends too early and "pk__1" has one mark too many, so neither matches.
  expect(taken).toEqual(["akia1", "SK-1", "pk_", "pk__1"]);
});
