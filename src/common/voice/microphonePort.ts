export type AudioFile = {
  uri: string;
  /** The MIME type of what was written. */
  type: string;
  /** Without the point. */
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
  /** Hands over what it hears some ten times a second and keeps nothing. Gives the way to end it. */
  listen(onSamples: (samples: Float32Array) => void): Promise<() => void>;
  record(): Promise<Recording>;
};
