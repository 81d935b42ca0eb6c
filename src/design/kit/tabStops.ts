const COLUMNS = 4;

/** Code with blanks in place of its tabs, up to the column that each would lead to. */
export const withTabStops = (code: string): string =>
  code.replace(/[^\t\n]+\t?|\t/g, (part) =>
    part.endsWith("\t")
      ? part.slice(0, -1).padEnd(COLUMNS * Math.ceil(part.length / COLUMNS))
      : part,
  );
