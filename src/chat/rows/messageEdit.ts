import { createContext, useContext } from "react";

/**
 * The editing of a user message, one at a time. The timeline owns the state, since the list
 * unmounts a row that is scrolled far away.
 */
export type MessageEdit = {
  /** The edited row's key. */
  readonly key: string | undefined;
  /** The user has turned to something else. The box stays open, but no longer keeps the list. */
  readonly paused: boolean;
  readonly canEdit: boolean;
  /** The agent is at work, so sending an edit stops it first. */
  readonly busy: boolean;
  /** The edit is on its way. */
  readonly sending: boolean;
  /** Also goes on with a paused one. */
  start(key: string): void;
  pause(): void;
  cancel(): void;
  /** Ends the editing when the edit was sent; after a failure, which a toast tells, the box stays. */
  submit(seq: number, text: string): void;
  /** What was typed since `start`, if anything. Typing re-renders only the edited row. */
  draft(): string | undefined;
  keepDraft(text: string): void;
};

export const EditCtx = createContext<MessageEdit>({
  key: undefined,
  paused: false,
  canEdit: false,
  busy: false,
  sending: false,
  start: () => {},
  pause: () => {},
  cancel: () => {},
  submit: () => {},
  draft: () => undefined,
  keepDraft: () => {},
});

export const useEdit = (): MessageEdit => useContext(EditCtx);
