/** How wide a text is in a typeface of fixed width, in units of its size: Chinese takes more room. */
export function textWidth(text: string): number {
  let width = 0;
  for (const letter of text)
    width += /[\u1100-\uffdc]|[\u{1f300}-\u{1faff}]/u.test(letter) ? 1 : 0.6;
  return width;
}

/** Lines of at most this width. They break at a space where there is one. */
export function wrapText(text: string, width: number): string[] {
  return text.split("\n").flatMap((paragraph) => {
    const lines: string[] = [];
    let line = "";
    for (const letter of paragraph) {
      if (textWidth(line + letter) > width) {
        const space = letter === " " ? line.length : line.lastIndexOf(" ");
        const end = space > 0 ? space : line.length;
        lines.push(line.slice(0, end));
        line = line.slice(end).trimStart();
        if (letter === " ") continue;
      }
      line += letter;
    }
    return [...lines, line];
  });
}
