/** Parsed Markdown. Views of the same text share these objects, so nobody changes them. */

export type InlineToken =
  | { readonly type: "text"; readonly text: string }
  | { readonly type: "br" }
  | { readonly type: "codespan"; readonly text: string }
  | { readonly type: "strong"; readonly tokens: readonly InlineToken[] }
  | { readonly type: "em"; readonly tokens: readonly InlineToken[] }
  | LinkToken;

export type LinkToken = {
  readonly type: "link";
  readonly href: string;
  /** The label as written; for an address that links itself, the address. */
  readonly text: string;
  readonly tokens: readonly InlineToken[];
};

type TextBlock<Type extends string> = {
  readonly type: Type;
  readonly raw: string;
  readonly tokens: readonly InlineToken[];
};

export type HeadingNode = TextBlock<"heading"> & { readonly depth: number };

export type CodeNode = {
  readonly type: "code";
  readonly raw: string;
  readonly lang: string;
  readonly text: string;
  /** No closing fence: the text may still be arriving. */
  readonly open?: true;
};

export type QuoteNode = {
  readonly type: "blockquote";
  readonly raw: string;
  readonly tokens: readonly BlockNode[];
};

export type ListItem = {
  readonly type: "list_item";
  readonly task: boolean;
  /** Of tasks only. */
  readonly checked?: boolean;
  readonly tokens: readonly BlockNode[];
};

export type ListNode = {
  readonly type: "list";
  readonly raw: string;
  readonly ordered: boolean;
  readonly start: number;
  readonly items: readonly ListItem[];
};

export type TableCell = { readonly text: string; readonly tokens: readonly InlineToken[] };

export type ColumnAlign = "left" | "right" | "center" | null;

export type TableNode = {
  readonly type: "table";
  readonly raw: string;
  readonly align: readonly ColumnAlign[];
  readonly header: readonly TableCell[];
  /** Each as wide as the header. */
  readonly rows: readonly (readonly TableCell[])[];
};

export type BlockNode =
  | TextBlock<"paragraph">
  /** A paragraph within a list item. */
  | TextBlock<"text">
  | HeadingNode
  | { readonly type: "hr"; readonly raw: string }
  | CodeNode
  | QuoteNode
  | ListNode
  | TableNode;

/** What tokens say, without how they look. */
export const inlineText = (tokens: readonly InlineToken[]): string =>
  tokens
    .map((token) => {
      if (token.type === "br") return "\n";
      return "tokens" in token ? inlineText(token.tokens) : token.text;
    })
    .join("");
