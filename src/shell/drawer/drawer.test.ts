import { expect, test } from "vitest";
import { avatarInitials } from "@/common/format/avatarInitials";
import { isPush, staysOpen } from "./drawerDrag";
import { entryBelow } from "./drawerEntry";

const drag = (x0: number, dx: number, dy = 0, speed = 0) => ({ x0, dx, dy, speed });

test.each([
  ["from the edge", drag(20, 8), false, true],
  ["too short yet", drag(20, 7), false, false],
  ["from further in, too short yet", drag(60, 17), false, false],
  ["from further in", drag(60, 18), false, true],
  ["from the page", drag(70, 200), false, false],
  ["rather down than aside", drag(20, 12, 9), false, false],
  ["to the right while open", drag(300, 40), true, false],
  ["to the left while open", drag(300, -8), true, true],
])("a drag %s", (_, now, open, pushes) => {
  expect(isPush(now, open)).toBe(pushes);
});

test.each([
  ["a third of the way", drag(10, 100), false, false],
  ["further", drag(10, 101), false, true],
  ["quickly", drag(10, 30, 0, 0.6), false, true],
  ["back a bit", drag(300, -64), true, true],
  ["back", drag(300, -65), true, false],
  ["back quickly", drag(300, -20, 0, -0.6), true, false],
])("let go after a drag %s", (_, last, open, stays) => {
  expect(staysOpen(last, open, 300)).toBe(stays);
});

test.each([
  ["  red  blue green ", undefined, "RB"],
  [" jo ", undefined, "J"],
  ["𝒜da Łoś", undefined, "𝒜Ł"],
  [" ", " mara@example.com", "M"],
  [undefined, " ", "U"],
])("%j and %j are %s", (name, email, initials) => {
  expect(avatarInitials(name, email)).toBe(initials);
});

test("the drawer marks the screen that it was opened over", () => {
  const over = (name: string, params?: object) =>
    entryBelow(
      [
        { key: "home", name: "Home" },
        { key: "a", name, params },
        { key: "d", name: "Drawer" },
      ],
      "d",
    );
  expect(over("Project", { projectId: "p1" })).toBe("projects");
  expect(over("Chat", { sessionId: "s1" })).toBe("chat:s1");
  expect(over("Chat", {})).toBeUndefined();
  expect(entryBelow([{ key: "d", name: "Drawer" }], "d")).toBeUndefined();
});
