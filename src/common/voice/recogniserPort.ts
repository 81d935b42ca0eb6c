export type RecogniserEvents = {
  /** A guess at the current phrase or, with `final`, the last word on it. */
  onResult(transcript: string, final: boolean): void;
  /** Up to 10; at 0 and below nothing is heard. */
  onVolume(volume: number): void;
  /** Ends nothing by itself. */
  onError(code: string): void;
  onEnd(): void;
};

export type Recognition = {
  /** Listens no more; what it has heard may still become results before the end. */
  stop(): void;
  abort(): void;
};

/** Turns speech into text. */
export type Recogniser = {
  available(): boolean;
  /** Makes ready for a start. False if microphone or recognition are refused. */
  prepare(): Promise<boolean>;
  start(lang: string, events: RecogniserEvents): Recognition;
};
