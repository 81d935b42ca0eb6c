import { HIDDEN, UNKNOWN } from "@/core/invisible";
import { withTabStops } from "../tabStops";
import { OPTION_STARTS } from "./optionStarts";

const LEFT_TO_RIGHT = "\u200E";
const WORD_JOINER = "\u2060";

type Props = { children: string };

/**
 * A command as it will run, within a `Text`. It reads from left to right, since letters that are written
 * from right to left could else make a part that deletes something pass for a comment. Invisible characters
 * have a sign, and no line ends between an option's hyphens and its first letter.
 *
 * Android has no styles for this, so more invisible characters have to do it, and blanks stand in the place of
 * tabs, which it hardly draws. They do no harm, since nothing that shows a command this way can be selected on a
 * phone.
 */
export function Command({ children }: Props) {
  return withTabStops(children)
    .replace(HIDDEN, UNKNOWN)
    .split(OPTION_STARTS)
    .map((part, at) => (at % 2 === 0 ? part : part.replaceAll("-", `-${WORD_JOINER}`)))
    .join("")
    .replace(/^/gm, LEFT_TO_RIGHT);
}
