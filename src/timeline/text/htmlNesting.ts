const CODE_SPAN = /(?<!`)(`+)(?!`)[^`]+\1(?!`)/g;

const BLOCK_TAG =
  /<(\/?)(?:details|div|section|article|aside|figure|table|blockquote|center|dl|ol|ul|fieldset|form|nav|header|footer|main)(?=[\s/>])[^>]*>/gi;

/** Follows, line by line, whether Markdown stands inside an HTML block or comment. */
export class HtmlNesting {
  private depth = 0;
  private inComment = false;

  get isOpen(): boolean {
    return this.depth > 0 || this.inComment;
  }

  reset(): void {
    this.depth = 0;
    this.inComment = false;
  }

  /** For lines outside fenced code only. */
  read(line: string): void {
    if (!this.inComment && !line.includes("<")) return;
    let rest = line.replace(CODE_SPAN, "");
    for (;;) {
      const mark = this.inComment ? "-->" : "<!--";
      const at = rest.indexOf(mark);
      if (!this.inComment) this.readTags(at < 0 ? rest : rest.slice(0, at));
      if (at < 0) return;
      this.inComment = !this.inComment;
      rest = rest.slice(at + mark.length);
    }
  }

  private readTags(text: string): void {
    // Without a ">" to come, each unfinished tag would be searched to the end of the text.
    const whole = text.slice(0, text.lastIndexOf(">") + 1);
    for (const [tag, slash] of whole.matchAll(BLOCK_TAG)) {
      if (tag.endsWith("/>")) continue;
      this.depth = slash ? Math.max(0, this.depth - 1) : this.depth + 1;
    }
  }
}
