/**
 * Tags of the languages that the browser's owner reads, the most wanted first. The kit that phones use
 * would also write numbers in each of them, and the first screen would wait for that.
 */
export const deviceLanguages = (): string[] => [...navigator.languages];
