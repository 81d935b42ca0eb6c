import type { TimerHandle } from "@/core/ports";
import { textKey } from "@/i18n/textKey";
import { guarded } from "@/services/guarded";
import { meteringLevel } from "./levels";
import type { AudioFile, Recording } from "./microphonePort";
import { MicrophoneUser, NOT_STARTED, type RecorderPorts } from "./microphoneUser";

export type MemoRecorderPorts = RecorderPorts & {
  /** Takes a finished memo. */
  keep(memo: AudioFile): void;
};

const READING_MS = 80;
/** Anything shorter was a slip of the finger. */
const SHORTEST_MS = 600;

/** Records the voice to a file. */
export class MemoRecorder extends MicrophoneUser {
  private recording?: Recording;
  private reading?: TimerHandle;
  /** The end of the last recording. */
  private closing: Promise<void> = Promise.resolve();
  /** Rises with each `dispose`, so that a file which is finished after one is dropped. */
  private generation = 0;

  constructor(private readonly ports: MemoRecorderPorts) {
    super();
  }

  start(): Promise<void> {
    const { microphone, permitted, presence, tell } = this.ports;
    return this.once(async () => {
      try {
        // On a phone the end of one recording switches off all of them.
        await this.closing;
        if (!(await permitted()) || !(await presence.hereAgain())) return;
        this.recording = await microphone.record();
        if (!presence.here()) return this.cancel();
        this.show(true, []);
        this.read(this.recording);
      } catch {
        this.cancel();
        tell(NOT_STARTED);
      }
    });
  }

  /** Settles when the memo has been handed over, also one that an earlier stop still finishes. */
  stop(): Promise<void> {
    const recording = this.take();
    if (recording) this.closing = this.finish(recording);
    return this.closing;
  }

  cancel(): void {
    const recording = this.take();
    if (recording) this.closing = guarded(() => recording.discard());
  }

  leave(): void {
    void this.stop();
  }

  dispose(): void {
    this.generation += 1;
    this.cancel();
  }

  private read(recording: Recording): void {
    this.reading = this.ports.scheduler.setTimeout(() => {
      this.read(recording);
      this.hear(meteringLevel(recording.status().decibels));
    }, READING_MS);
  }

  private take(): Recording | undefined {
    const { recording } = this;
    this.recording = undefined;
    this.ports.scheduler.clearTimeout(this.reading);
    this.show(false, []);
    return recording;
  }

  private async finish(recording: Recording): Promise<void> {
    const { generation } = this;
    // A recorder that has stopped knows its duration no more.
    if (recording.status().durationMs < SHORTEST_MS) return guarded(() => recording.discard());
    const memo = await recording.finish().catch(() => undefined);
    if (generation !== this.generation) return;
    if (memo) this.ports.keep(memo);
    else this.ports.tell(textKey("Couldn’t save the recording"));
  }
}
