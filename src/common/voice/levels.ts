import type { StoreApi } from "zustand/vanilla";

/** How loud a voice was, from 0 to 1, the newest first. */
export type Levels = readonly number[];

/** Levels change ten times a second: they come in a store, so that only the waveform re-renders. */
export type LevelsStore = StoreApi<Levels>;

/** How many levels are kept. */
export const BARS = 38;
export const SILENCE: Levels = Array.from({ length: BARS }, () => 0);
/** The bars of a memo never sink below this. */
export const MEMO_FLOOR = 0.08;

const clamp = (level: number, least = 0) => Math.min(1, Math.max(least, level));

export const pushLevel = (levels: Levels, level: number): Levels =>
  [level, ...levels].slice(0, BARS);

/** Of a recogniser's volume, which reaches 10. */
export const volumeLevel = (volume: number) => (Number.isFinite(volume) ? clamp(volume / 10) : 0);

/** Below full scale; minus infinity for silence. */
export function decibelsOf(samples: Float32Array): number {
  const energy = samples.reduce((sum, sample) => sum + sample * sample, 0);
  return energy > 0 ? 10 * Math.log10(energy / samples.length) : Number.NEGATIVE_INFINITY;
}

/** Of raw samples: from −50 dB to −10 dB. */
export const sampleLevel = (samples: Float32Array) => clamp((decibelsOf(samples) + 50) / 40);

/** Of a recorder's metering: from −60 dB to full scale. */
export const meteringLevel = (decibels = Number.NaN) =>
  Number.isFinite(decibels) ? clamp((decibels + 60) / 60, MEMO_FLOOR) : MEMO_FLOOR;
