const NONE: Record<never, never> = {};

/** On phones browser-only styles are dropped: React Native would reject some of them. */
export const browserStyle = (_style: Record<string, string>) => NONE;

/** A phone’s lists leave out by themselves what can’t be seen. */
export const leftOut = (_height: number) => NONE;
