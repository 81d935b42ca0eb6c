import { HIDDEN, UNKNOWN } from "@/core/invisible";
import { OPTION_STARTS } from "./optionStarts";

const LEFT_TO_RIGHT = "\u200E";
const WORD_JOINER = "\u2060";

type Props = { children: string };

/**
 * A command, within a `Text`: in the order in which it runs, with all that would be invisible, and without
 * a line that ends inside the beginning of an option. With letters that are written from right to left, a part that deletes
 * something could otherwise pass for a comment. Android has no style for either. The invisible characters
 * do no harm, since nothing that shows a command this way can be selected on a phone.
 */
export function Command({ children }: Props) {
  return children
    .replace(HIDDEN, UNKNOWN)
    .split(OPTION_STARTS)
    .map((part, at) => (at % 2 === 0 ? part : part.replaceAll("-", `-${WORD_JOINER}`)))
    .join("")
    .replace(/^/gm, LEFT_TO_RIGHT);
}
