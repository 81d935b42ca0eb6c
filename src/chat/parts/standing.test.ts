import { expect, test } from "vitest";
import { NOWHERE, type Place, Standing } from "./standing";

/**
 * Each letter is a look, at a place 40 points below that of the letter before it; in capitals while the user
 * scrolls. A narrower window, "<", moves the card to the left, and a sheet, "_", covers it.
 */
test.each([
  ["it could be read", "aaaaaaaaa", "-------++"],
  ["it could be read in its new place", "aaaaaaaabbbbbbbbb", "-------+-------++"],
  ["it stands still after moving for a while", "aaaaaaaabccccccccc", "-------+--------++"],
  ["it is back where it was", "aaaaaaaabaa", "-------+-++"],
  ["it could be read, wherever the user scrolls it", "aaaaAAAABCDdde", "-------++++++-"],
  ["it could be read, however little it has moved aside", "aaaaaaaa<<<<<<<<<", "-------+-------++"],
  ["it could be read since a sheet has gone", "aaaaaaaa____aaaaaaaaa", "-------+-----------++"],
])("a card takes presses once %s", (_name, looks, expected) => {
  expect(taken(new Standing(), looks)).toBe(expected);
});

test("one with some play takes them while it moves by less", () => {
  expect(taken(new Standing(60), "abcdefghikkkkkkkkk")).toBe("-------++-------++");
});

function taken(card: Standing, looks: string): string {
  const placeOf = (look: string): Place => {
    if (look === "_") return NOWHERE;
    if (look === "<") return { right: 398, bottom: 97 * 40 };
    return { right: 400, bottom: look.toLowerCase().charCodeAt(0) * 40 };
  };
  return [...looks]
    .map((look) => (card.look(placeOf(look), /[A-Z]/.test(look)) ? "+" : "-"))
    .join("");
}
