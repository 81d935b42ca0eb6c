const NONE: Record<never, never> = {};

/** Phones get nothing of what only a browser knows: some of it they would reject. */
export const browserStyle = (_style: Record<string, string>) => NONE;
