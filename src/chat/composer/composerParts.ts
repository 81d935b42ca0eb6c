import type { ComponentType, ReactNode } from "react";
import type { LevelsStore } from "@/common/voice/levels";
import type { MessageAttachment } from "@/core/contract/session";
import type { IconName } from "@/design";

/** What the composer can do besides text. A part that isn't passed is not rendered. */
export type ComposerParts = {
  permission?: ChoicePart;
  model?: ChoicePart;
  attachments?: AttachmentsPart;
  voice?: VoicePart;
  /** Rendered above the input. It decides from the text whether it has anything to offer. */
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
  /**
   * The references to send with a message now. `blocked` says why the list isn't ready for that.
   */
  sendState(): { refs: readonly MessageAttachment[]; blocked?: "uploading" | "failed" };
  /** The chip that adds files, with its menu. */
  chip: ReactNode;
  /** The listed files, above the input. */
  tray: ReactNode;
  clear(): void;
  restoreBlock(attachments: readonly MessageAttachment[]): string | null;
};

export type VoicePart = {
  /** True when speech becomes text in the session's draft; otherwise only the levels are shown. */
  dictates: boolean;
  recording: boolean;
  levels: LevelsStore;
  /** Dictated words are appended to the draft. */
  start(): void;
  /** Ends the recording and restores the draft. */
  cancel(): void;
  /**
   * Ends the recording and keeps the words. Resolves with the whole text once the last word is
   * known.
   */
  stop(): Promise<string | undefined>;
};

export type SlashPanelProps = {
  sessionId: string;
  text: string;
  /** Takes the place of the whole text. */
  onPick: (text: string) => void;
};
