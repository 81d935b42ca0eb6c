/*
 * Reads the notes about sub-sessions and turns them into a title, a status and a short summary.
 * One pattern splits the text into title, phrase and rest; the phrase gives the status, and the
 * rest is stripped of its session reference before the summary is taken from the reply. Whatever
 * can't be read is left out of the result.
 */
import { cutText, withoutEnd } from "./cutText";

/**
 * When a sub-session changes state, the service writes a note about it into the parent session, as a
 * user message whose id begins with this.
 */
export const SPAWN_NOTE_PREFIX = "spawn-note:";

export const SPAWN_NOTE_SUMMARY_MAX = 40;

export type SpawnNoteStatus = "done" | "stopped" | "interrupted" | "failed" | "waiting";

export type SpawnNote = { title?: string; status?: SpawnNoteStatus; summary?: string };

/**
 * The keys go into the NOTE pattern unescaped, so a phrase with a character that is special in
 * patterns would change what matches. A phrase without a status must still be listed, or its notes
 * wouldn't be read at all.
 */
export const SPAWN_NOTE_PHRASES: ReadonlyMap<string, SpawnNoteStatus | undefined> = new Map([
  ["本轮已完成", "done"],
  ["本轮已停止", "stopped"],
  ["本轮已中断", "interrupted"],
  ["本轮运行失败", "failed"],
  ["在等你处理（需要用户在子会话里答复）", "waiting"],
  ["状态有变化", undefined],
]);

const NOTE = new RegExp(
  `^\\s*〔子会话「([\\s\\S]*)」(${[...SPAWN_NOTE_PHRASES.keys()].join("|")})〕([\\s\\S]*)$`,
);
const SESSION_REFERENCE = "（session_id:";
const LAST_REPLY = "最后回复：";
const TRUNCATED = "…（已截断，可用 wb_sessions read 看全文）";

const LINE_MARKER = /^\s*(?:#{1,6}\s+|[-*+]\s+|\d+[.)]\s+|>\s*)/;
const RULE = /^[-*_=]{3,}$/;
/**
 * The mark that ends the sentence is left out. An ASCII full stop isn't among the marks, so a line
 * such as "See a.ts first" stays whole.
 */
const FIRST_SENTENCE = /^[\s\S]+?(?=[。！？!?；;])/;

export function isSpawnNote(clientMsgId: unknown): clientMsgId is string {
  return typeof clientMsgId === "string" && clientMsgId.startsWith(SPAWN_NOTE_PREFIX);
}

/** What a note says; empty when the text isn't one. */
export function parseSpawnNote(text: string, clientMsgId: string): SpawnNote {
  const match = NOTE.exec(text);
  if (!match) return {};
  const [, title = "", phrase = "", rest = ""] = match;
  const note: SpawnNote = {};
  const name = title.trim();
  if (name && name !== sessionIdOf(clientMsgId)) note.title = name;
  const status = SPAWN_NOTE_PHRASES.get(phrase);
  if (status) note.status = status;
  const summary = summaryOf(withoutSessionReference(rest));
  if (summary) note.summary = summary;
  return note;
}

/** The id reads prefix, session, ":" and what tells this note from the session's others. */
function sessionIdOf(clientMsgId: string): string {
  const id = clientMsgId.slice(SPAWN_NOTE_PREFIX.length);
  const end = id.lastIndexOf(":");
  return end < 0 ? id : id.slice(0, end);
}

function withoutSessionReference(rest: string): string {
  const start = rest.lastIndexOf(SESSION_REFERENCE);
  // Only a reference that closes the text is cut off; one with more words behind it belongs to the
  // reply.
  if (start < 0 || !/^[^）]*）\s*$/.test(rest.slice(start))) return rest;
  return rest.slice(0, rest[start - 1] === "\n" ? start - 1 : start);
}

function summaryOf(rest: string): string {
  if (!rest.startsWith(LAST_REPLY)) return "";
  let reply = rest.slice(LAST_REPLY.length).trimEnd();
  // This works only because the session reference, which may stand behind the mark, is already
  // gone.
  if (reply.endsWith(TRUNCATED)) reply = reply.slice(0, -TRUNCATED.length);
  const line = firstTextLine(reply);
  const sentence = FIRST_SENTENCE.exec(line)?.[0] ?? withoutEnd(line, "。.");
  return cutText(sentence.trim(), SPAWN_NOTE_SUMMARY_MAX);
}

function firstTextLine(markdown: string): string {
  for (const line of markdown.split("\n")) {
    const body = line.replace(LINE_MARKER, "").trim();
    const plain = body.replace(/\*\*|__|`/g, "").trim();
    // Both forms are tested, since removing "**" turns the rule "***" into "*", while "`---`"
    // looks like a rule only without its backticks.
    if (plain && !RULE.test(body) && !RULE.test(plain)) return plain;
  }
  return "";
}
