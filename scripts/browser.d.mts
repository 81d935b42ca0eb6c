/**
 * Types for `browser.mjs`; both functions give `undefined` without a browser.
 */
export function findBrowser(): string | undefined;
export function ensureBrowser(): string | undefined;
