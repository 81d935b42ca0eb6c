/*
 * Gives one account a past with the assistant. Each listed question gets its script from
 * scriptFor, as a live one does, and tellStory receives the whole chat with its age in minutes.
 */
import { mara } from "../accounts/people";
import type { LocalService } from "../localService";
import { tellStory } from "../sessions/tellStory";
import { scriptFor } from "./topics";

/**
 * Counted in minutes, so DAY is 1440 and DAY + HOUR is 1500, or 25 hours ago.
 */
const HOUR = 60;
const DAY = 24 * HOUR;

/** Minutes ago, and what was asked. */
const CHATS: readonly [id: string, minutesAgo: number, ...questions: string[]][] = [
  ["ses_asked_model", 5 * HOUR, "Can new sessions use a stronger model?", "And dark mode?"],
  ["ses_asked_chinese", DAY + HOUR, "怎么导入会话？", "通知在哪里设置？"],
  [
    "ses_asked_long",
    4 * DAY,
    "I’m on the train, my laptop is at home, the computer in the cloud seems slow today, and before I get off at the next stop I’d like to know: should I restart it?",
  ],
  ["ses_asked_invoice", 30 * DAY, "Where are my invoices?"],
];

/** Earlier chats, none of which goes on. */
export function seedBusyAssistant(service: LocalService): void {
  // Nothing here sets the current chat, so seeding leaves the next live question free to open a
  // session of its own.
  const assistant = service.assistant.of(mara.user_id);
  for (const [session_id, minutesAgo, ...questions] of CHATS) {
    const story = questions.map((text) => ({ text, script: scriptFor(service, mara, text) }));
    const record = assistant.newRecord(session_id, questions[0] ?? "");
    // The surface has to be among these fields, because chats are listed by it.
    const { title, surface, origin, project_id, standalone } = record;
    const fields = { session_id, title, surface, origin, project_id, standalone };
    tellStory(service, mara, story, minutesAgo, fields);
  }
}
