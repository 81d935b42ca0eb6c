const NONE: Record<never, never> = {};

/** On phones browser-only styles are dropped: React Native would reject some of them. */
export const browserStyle = (_style: Record<string, string>) => NONE;
