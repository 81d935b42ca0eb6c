import type { TimerHandle } from "@/core/ports";
import { textKey } from "@/i18n/textKey";
import { guarded } from "@/services/guarded";
import { applyResult, type DictationState, dictationText, startDictation } from "./dictationText";
import { SILENCE, volumeLevel } from "./levels";
import { MicrophoneUser, type VoicePorts } from "./microphoneUser";
import type { Recogniser, Recognition } from "./recogniserPort";

/** The text that a dictation writes into. `get` gives at once what `set` was given. */
export type TextField = { get(): string; set(text: string): void };

export type DictationPorts = VoicePorts & {
  recogniser: Recogniser;
  /** Explains that microphone or recognition are not allowed. */
  refused(): void;
};

type Run = {
  field: TextField;
  state: DictationState;
  recognition?: Recognition;
  guard?: TimerHandle;
  waiting: ((text: string) => void)[];
};

/** How long a stop waits for the recogniser's last words. */
const STOP_GUARD_MS = 3000;

const QUIET_ERRORS = ["aborted", "no-speech", "speech-timeout"];
const NO_LANGUAGE = textKey("Voice input isn’t available for this language on this device.");
const ERROR_TEXTS = new Map([
  ["language-not-supported", NO_LANGUAGE],
  ["service-not-allowed", NO_LANGUAGE],
  ["network", textKey("Voice input needs a network connection.")],
]);

/** Writes what is spoken into a field, after what stood there. */
export class Dictation extends MicrophoneUser {
  private run?: Run;

  constructor(private readonly ports: DictationPorts) {
    super();
  }

  start(field: TextField, lang: string): Promise<void> {
    const { recogniser, presence, refused, tell } = this.ports;
    return this.once(async () => {
      try {
        if (!(await recogniser.prepare())) return refused();
        if (await presence.hereAgain()) this.listen(field, lang);
      } catch {
        this.finish();
        tell(textKey("Couldn’t start voice input"));
      }
    });
  }

  /**
   * Resolves with the field's text once the last words are in it; with undefined if no dictation
   * runs.
   */
  stop(): Promise<string | undefined> {
    const { run } = this;
    if (!run) return Promise.resolve(undefined);
    const text = new Promise<string>((resolve) => run.waiting.push(resolve));
    if (run.waiting.length === 1) {
      run.guard = this.ports.scheduler.setTimeout(() => this.dispose(), STOP_GUARD_MS);
      try {
        run.recognition?.stop();
      } catch {
        this.dispose();
      }
    }
    return text;
  }

  /** Takes the spoken words out of the field again. */
  cancel(): void {
    const { run } = this;
    if (run && owns(run)) run.field.set(run.state.base);
    this.dispose();
  }

  leave(): void {
    void this.stop();
  }

  dispose(): void {
    const recognition = this.run?.recognition;
    this.finish();
    void guarded(() => recognition?.abort());
  }

  private listen(field: TextField, lang: string): void {
    const run: Run = { field, state: startDictation(field.get()), waiting: [] };
    this.run = run;
    this.show(true, SILENCE);
    const whileItRuns =
      <Args extends unknown[]>(handle: (...args: Args) => void) =>
      (...args: Args) => {
        if (this.run === run) handle(...args);
      };
    run.recognition = this.ports.recogniser.start(lang, {
      onResult: whileItRuns((transcript, final) => {
        if (!owns(run)) return this.dispose();
        run.state = applyResult(run.state, transcript, final);
        field.set(dictationText(run.state));
      }),
      onVolume: whileItRuns((volume) => this.hear(volumeLevel(volume))),
      onError: whileItRuns((code) => this.report(code)),
      onEnd: whileItRuns(() => this.finish()),
    });
  }

  private report(code: string): void {
    // From Android 13 on, a stop by expo-speech-recognition may end with this error of Android's own
    // recogniser. The words are there by then.
    if (code === "client" && this.run?.waiting.length) return;
    if (code === "not-allowed") this.ports.refused();
    else if (!QUIET_ERRORS.includes(code)) {
      this.ports.tell(ERROR_TEXTS.get(code) ?? textKey("Voice input stopped unexpectedly."));
    }
  }

  private finish(): void {
    const { run } = this;
    if (!run) return;
    this.run = undefined;
    if (run.waiting.length > 0) this.ports.scheduler.clearTimeout(run.guard);
    this.show(false, SILENCE);
    for (const resolve of run.waiting) resolve(run.field.get());
  }
}

/** False once the user has edited the field: late words would overwrite their edit. */
const owns = ({ field, state }: Run) => field.get() === dictationText(state);
