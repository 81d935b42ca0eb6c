import { guarded } from "@/services/guarded";
import { SILENCE, sampleLevel } from "./levels";
import { MicrophoneUser, NOT_STARTED, type RecorderPorts } from "./microphoneUser";

/** Shows how loud the voice is, and keeps nothing of it. */
export class LevelMeter extends MicrophoneUser {
  private close?: () => void;

  constructor(private readonly ports: RecorderPorts) {
    super();
  }

  start(): Promise<void> {
    const { microphone, permitted, presence, tell } = this.ports;
    return this.once(async () => {
      try {
        if (!(await permitted()) || !(await presence.hereAgain())) return;
        this.close = await microphone.listen((samples) => this.hear(sampleLevel(samples)));
        if (presence.here()) this.show(true, SILENCE);
        else this.stop();
      } catch {
        tell(NOT_STARTED);
      }
    });
  }

  stop(): void {
    const { close } = this;
    this.close = undefined;
    this.show(false, SILENCE);
    if (close) void guarded(close);
  }

  leave(): void {
    this.stop();
  }

  dispose(): void {
    this.stop();
  }
}
