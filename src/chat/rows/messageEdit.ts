import { createContext, useContext } from "react";

/**
 * The editing of a user message, one at a time. All of it lives in the timeline, since a row that is
 * scrolled far away is taken down and must find its text again.
 */
export type MessageEdit = {
  /** The edited row's key. */
  readonly key: string | undefined;
  readonly canEdit: boolean;
  /** The agent is at work, so sending an edit stops it first. */
  readonly busy: boolean;
  /** The edit is on its way. */
  readonly sending: boolean;
  start(key: string): void;
  cancel(): void;
  /** Ends the editing when the edit was sent; a failure reaches the caller, and the box stays. */
  submit(seq: number, text: string): Promise<void>;
  /** What was typed since `start`, if anything. Typing draws no row but the edited one. */
  draft(): string | undefined;
  keepDraft(text: string): void;
};

export const EditCtx = createContext<MessageEdit>({
  key: undefined,
  canEdit: false,
  busy: false,
  sending: false,
  start: () => {},
  cancel: () => {},
  submit: async () => {},
  draft: () => undefined,
  keepDraft: () => {},
});

export const useEdit = (): MessageEdit => useContext(EditCtx);

/**
 * What sending an edit fails with when the turn under way could not be stopped, so that nothing was
 * edited. The edit box then says so; any other failure is told as it is.
 */
export class TurnNotStopped extends Error {
  constructor(cause: unknown) {
    super("the running turn was not stopped", { cause });
    this.name = "TurnNotStopped";
  }
}
