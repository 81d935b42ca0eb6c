export type AudioFile = {
  uri: string;
  /** The MIME type of what was written. */
  type: string;
  /** Without the dot. */
  extension: string;
};

/** Holds the microphone until it is finished or discarded. */
export type Recording = {
  status(): { durationMs: number; decibels?: number };
  /** Nothing if no file came of it. */
  finish(): Promise<AudioFile | undefined>;
  discard(): Promise<void>;
};

/** Whatever fails to open leaves the microphone released. */
export type Microphone = {
  requestPermission(): Promise<{ granted: boolean; canAskAgain: boolean }>;
  /**
   * Calls back with samples about ten times a second and records nothing. Resolves with a function
   * that stops it.
   */
  listen(onSamples: (samples: Float32Array) => void): Promise<() => void>;
  record(): Promise<Recording>;
};
