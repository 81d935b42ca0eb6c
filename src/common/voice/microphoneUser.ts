import { createStore } from "zustand/vanilla";
import type { Scheduler } from "@/core/ports";
import { textKey } from "@/i18n/textKey";
import { type Levels, type LevelsStore, pushLevel } from "./levels";
import type { Microphone } from "./microphonePort";
import type { Presence } from "./presence";

export type VoicePorts = {
  presence: Presence;
  scheduler: Scheduler;
  /** Shows a failure as a toast; the text is untranslated English. */
  tell(text: string): void;
};

export type RecorderPorts = VoicePorts & {
  microphone: Microphone;
  /** Asks for the microphone, and explains a refusal. */
  permitted(): Promise<boolean>;
};

export const NOT_STARTED = textKey("Couldn’t start recording");

/** What dictation, level meter and memo have in common: each holds the microphone for one screen. */
export abstract class MicrophoneUser {
  readonly active = createStore<boolean>(() => false);
  readonly levels: LevelsStore = createStore<Levels>(() => []);
  private opening = false;

  /** The screen is covered, or the app is no longer in front: ends, and keeps what was said. */
  abstract leave(): void;
  /** The screen is gone: ends at once. */
  abstract dispose(): void;

  /**
   * Runs `open` unless it is running or has succeeded: a second press may come while the permission
   * is pending.
   */
  protected async once(open: () => Promise<void>): Promise<void> {
    if (this.opening || this.active.getState()) return;
    this.opening = true;
    try {
      await open();
    } finally {
      this.opening = false;
    }
  }

  protected show(active: boolean, levels: Levels): void {
    this.levels.setState(levels, true);
    this.active.setState(active, true);
  }

  protected hear(level: number): void {
    this.levels.setState((levels) => pushLevel(levels, level), true);
  }
}
