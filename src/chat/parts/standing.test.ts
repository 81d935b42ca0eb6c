import { expect, test } from "vitest";
import { Standing } from "./standing";

/** Each letter is a look, at a place 40 points below that of the letter before it; in capitals while the user scrolls. */
test.each([
  ["it could be read", "aaaaaaaaa", "-------++"],
  ["it could be read in its new place", "aaaaaaaabbbbbbbbb", "-------+-------++"],
  ["it stands still after moving for a while", "aaaaaaaabccccccccc", "-------+--------++"],
  ["it is back where it was", "aaaaaaaabaa", "-------+-++"],
  ["it could be read, wherever the user scrolls it", "aaaaAAAABCDdde", "-------++++++-"],
])("a card takes presses once %s", (_name, looks, expected) => {
  expect(taken(new Standing(), looks)).toBe(expected);
});

test("one with some play takes them while it moves by less", () => {
  expect(taken(new Standing(60), "abcdefghikkkkkkkkk")).toBe("-------++-------++");
});

function taken(card: Standing, looks: string): string {
  return [...looks]
    .map((look) => (card.look(look.toLowerCase().charCodeAt(0) * 40, look < "a") ? "+" : "-"))
    .join("");
}
