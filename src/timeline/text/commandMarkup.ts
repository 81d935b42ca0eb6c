/**
 * A slash command that the user ran reaches the log as tagged markup. Long messages are cut before
 * they get here, so tags may lack their end, and a tag may itself be cut in the middle.
 */

export type CommandMarkup = {
  /** A slash, the command's name and its arguments; empty when the markup names no command. */
  command: string;
  /** What else the message says. */
  rest: string;
};

const BEGINS_WITH_TAG = /^\s*<\/?command-/;

const OPENING = /<command-(name|message|args)>/;

const TAG = /<\/?command-[a-z-]*>?…?/g;
const TAG_AT_END = /<\/?command-[a-z-]*>?…?\s*$/;
const CUT_TAG_AT_END = /<\/?(?:c(?:o(?:m(?:m(?:a(?:nd?)?)?)?)?)?)?…?\s*$/;

/** None when the text doesn't begin with command markup. */
export function parseCommandMarkup(text: string): CommandMarkup | undefined {
  if (!BEGINS_WITH_TAG.test(text)) return undefined;
  const content = new Map<string, string>();
  // What stands before the first opening tag, then each tag's name and what follows it.
  let [rest = "", ...parts] = text.split(OPENING);
  for (let at = 0; at < parts.length; at += 2) {
    const [name = "", part = ""] = parts.slice(at, at + 2);
    // An element runs to its closing tag, to the next opening one or to the text's end.
    const closing = `</command-${name}>`;
    const end = part.indexOf(closing);
    if (!content.has(name)) content.set(name, cleanContent(end < 0 ? part : part.slice(0, end)));
    if (end >= 0) rest += part.slice(end + closing.length);
  }
  const name = content.get("name") || commandOfMessage(content.get("message") ?? "");
  if (!name) return { command: "", rest: withoutTags(text) };
  const args = content.get("args");
  const slashed = name.startsWith("/") ? name : `/${name}`;
  return {
    command: args ? `${slashed} ${args}` : slashed,
    rest: withoutTags(rest),
  };
}

/** A message as people should read it: the command on one line, other text below it. */
export function cleanCommandText(text: string): string {
  const markup = parseCommandMarkup(text);
  return markup ? [markup.command, markup.rest].filter(Boolean).join("\n") : text;
}

/** The same on a single line, for titles. */
export function cleanCommandTitle(text: string): string {
  const markup = parseCommandMarkup(text);
  if (!markup) return text;
  return [markup.command, markup.rest].filter(Boolean).join(" ").replace(/\s+/g, " ").trim();
}

function cleanContent(inner: string): string {
  return inner.replace(TAG_AT_END, "").replace(CUT_TAG_AT_END, "").trim();
}

function commandOfMessage(message: string): string {
  return message.replace(/\bis running(?:…|\.{3})?$/, "").trimEnd();
}

function withoutTags(text: string): string {
  // Twice, since taking out one tag can join the halves of another.
  const plain = text.replace(TAG, "").replace(TAG, "");
  return plain
    .replace(CUT_TAG_AT_END, "")
    .replace(/\n{3,}/g, "\n\n")
    .trim();
}
