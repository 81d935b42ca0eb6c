import { Fragment, type ReactNode } from "react";

/** Draws the parts of a text, which have no names: each is its place. */
export const drawEach = <Part,>(
  parts: readonly Part[],
  draw: (part: Part, index: number) => ReactNode,
) =>
  parts.map((part, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
    <Fragment key={index}>{draw(part, index)}</Fragment>
  ));
