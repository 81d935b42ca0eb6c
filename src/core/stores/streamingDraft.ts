import { type KeyedDraft, keyed } from "../keyed";
import type { StreamingAnswer, StreamingEntry, StreamingThinking } from "./streamingStore";

type Copy = {
  turnId: string;
  answers: KeyedDraft<StreamingAnswer>;
  thinking: KeyedDraft<StreamingThinking>;
  order: string[];
  toolProgress?: StreamingEntry["toolProgress"];
};

/** A session's live text while a commit works on it. Copies the stored entry at the first change only. */
export class StreamingDraft {
  private copy: Copy | undefined;

  constructor(private stored: StreamingEntry | undefined) {}

  get entry(): StreamingEntry | undefined {
    return this.copy ?? this.stored;
  }

  /** The stored entry itself when nothing changed; nothing when no live text is left. */
  result(): StreamingEntry | undefined {
    const { entry } = this;
    const alive =
      entry && (entry.order.length > 0 || Object.keys(entry.toolProgress ?? {}).length > 0);
    return alive ? entry : undefined;
  }

  putAnswer(answer: StreamingAnswer, turnId: string): void {
    const copy = this.edit(turnId);
    copy.answers[answer.messageId] = answer;
    remember(copy, answer.messageId);
  }

  putThinking(thinking: StreamingThinking, turnId: string): void {
    const copy = this.edit(turnId);
    copy.thinking[thinking.messageId] = thinking;
    remember(copy, thinking.messageId);
  }

  removeAnswer(key: string): void {
    if (!this.entry?.answers[key]) return;
    const copy = this.edit();
    delete copy.answers[key];
    forget(copy, key);
  }

  removeThinking(messageId: string): void {
    if (!this.entry?.thinking[messageId]) return;
    const copy = this.edit();
    delete copy.thinking[messageId];
    forget(copy, messageId);
  }

  setTurn(turnId: string): void {
    if (this.entry && this.entry.turnId !== turnId) this.edit().turnId = turnId;
  }

  drop(): void {
    this.stored = undefined;
    this.copy = undefined;
  }

  /** `turnId` is for an entry that begins here. */
  private edit(turnId = ""): Copy {
    const { stored } = this;
    this.copy ??= stored
      ? {
          ...stored,
          answers: keyed(stored.answers),
          thinking: keyed(stored.thinking),
          order: [...stored.order],
        }
      : { turnId, answers: keyed(), thinking: keyed(), order: [] };
    return this.copy;
  }
}

function remember(copy: Copy, key: string): void {
  if (!copy.order.includes(key)) copy.order.push(key);
}

/** An answer and a thinking may share a key. */
function forget(copy: Copy, key: string): void {
  if (!copy.answers[key] && !copy.thinking[key]) {
    copy.order = copy.order.filter((other) => other !== key);
  }
}
