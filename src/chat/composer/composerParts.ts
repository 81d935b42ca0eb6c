import type { ComponentType, ReactNode } from "react";
import type { LevelsStore } from "@/common/voice/levels";
import type { MessageAttachment } from "@/core/contract/session";
import type { IconName } from "@/design";

/** What the composer can do besides text. A part that isn't handed in draws nothing. */
export type ComposerParts = {
  permission?: ChoicePart;
  model?: ChoicePart;
  attachments?: AttachmentsPart;
  voice?: VoicePart;
  /** Stands above the input and finds out from its text whether it has anything to offer. */
  SlashPanel?: ComponentType<SlashPanelProps>;
};

/** A choice of the session: its glyph among the composer's chips, and what a press opens. */
export type ChoicePart = {
  icon: IconName;
  /** What is chosen, translated. */
  title: string;
  /** In the colours of a warning. */
  warning?: boolean;
  onOpen: () => void;
};

export type AttachmentsPart = {
  /** All that are listed, failed ones included. */
  count: number;
  /** What goes along with a message at this moment, unless the list isn't ready for one. */
  sendState(): { refs: readonly MessageAttachment[]; blocked?: "uploading" | "failed" };
  /** The chip that adds files, with its menu. */
  chip: ReactNode;
  /** The listed files, above the input. */
  tray: ReactNode;
  /** Keeps the files though the chat be left, until what it gives is called. */
  hold(): () => void;
  clear(): void;
  restoreBlock(attachments: readonly MessageAttachment[]): string | null;
};

export type VoicePart = {
  /** Speech becomes text in the session's draft; else there are only levels to see. */
  dictates: boolean;
  recording: boolean;
  levels: LevelsStore;
  /** The spoken words follow the draft. */
  start(): void;
  /** Ends it; the draft is as it was before. */
  cancel(): void;
  /** Ends it and keeps the words. The whole text, once the last word is known. */
  stop(): Promise<string | undefined>;
};

export type SlashPanelProps = {
  sessionId: string;
  text: string;
  /** Takes the place of the whole text. */
  onPick: (text: string) => void;
};
