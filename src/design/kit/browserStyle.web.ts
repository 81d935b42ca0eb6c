/** Style that only the browser knows, and that the toolkit's types lack. */
export const browserStyle = (style: Record<string, string>) => style as Record<never, never>;
