/**
 * Lets TypeScript callers import the plain JavaScript checker with typed results.
 */
export function skippedIn(file: string, code: string): { line: number; reason: string }[];
