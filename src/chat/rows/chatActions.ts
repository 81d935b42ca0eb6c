import { createContext, useContext } from "react";

/** What a row can do to its session and around it. */
export type ChatActions = {
  readonly sessionId: string;
  onLink(url: string): void;
  openPanel(tab?: string, focus?: string): void;
  /** Copies the conversation into a new session, up to an event or whole. */
  fork(upToSeq?: number): void;
  report(seq: number): void;
  fillDraft(text: string): void;
  openPreview(url?: string): void;
  /** Sends the newest message again. */
  retry(): void;
};

const nothing = () => {};

export const ChatActionsCtx = createContext<ChatActions>({
  sessionId: "",
  onLink: nothing,
  openPanel: nothing,
  fork: nothing,
  report: nothing,
  fillDraft: nothing,
  openPreview: nothing,
  retry: nothing,
});

export const useChatActions = (): ChatActions => useContext(ChatActionsCtx);
