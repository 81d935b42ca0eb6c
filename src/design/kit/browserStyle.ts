/** Style that only the browser knows; phones pass over it, and the toolkit's types lack it. */
export const browserStyle = (style: Record<string, string>) => style as Record<never, never>;
