/*
 * Renders pressables, sends them presses, keys and mouse events, and counts how often each handler
 * ran. Together the cases hold that one gesture means one press: none for the row around a button,
 * and none for a control that the click after a hold happens to hit.
 */
import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { Pressable } from "./Pressable";

test("a button within a row is pressed alone, and neither is a <button>", async () => {
  const row = vi.fn();
  const inner = vi.fn();
  await render(
    <Pressable role="button" aria-label="row" onPress={row}>
      <Pressable role="button" aria-label="inner" onPress={inner} />
    </Pressable>,
  );
  await press(byRole("button", "inner"));
  // A press that went on to the row as well would give [1, 1].
  expect([inner.mock.calls.length, row.mock.calls.length]).toEqual([1, 0]);
  expect(document.querySelector("button")).toBeNull();
});

test.each([
  ["the space bar", " ", "button"],
  ["the space bar", " ", "radio"],
  ["the space bar", " ", "menuitem"],
  ["the Enter key", "Enter", "link"],
  ["the Enter key", "Enter", "button"],
] as const)("%s (“%s”) presses a %s once", async (_, key, role) => {
  const onPress = vi.fn();
  await render(<Pressable role={role} onPress={onPress} />);
  const element = byRole(role);
  await act(async () => {
    element.focus();
    // Both halves of the stroke are sent, since a control that acted on each would be called
    // twice.
    for (const kind of ["keydown", "keyup"]) {
      element.dispatchEvent(new KeyboardEvent(kind, { key, bubbles: true, cancelable: true }));
    }
  });
  expect(onPress).toHaveBeenCalledTimes(1);
});

test("a click that ends a long press reaches nothing, the next one does", async () => {
  vi.useFakeTimers();
  // This runs even if an expectation fails, so the fake timers don't leak into later tests.
  onTestFinished(() => void vi.useRealTimers());
  const held = vi.fn();
  const menu = vi.fn();
  await render(
    <>
      <Pressable role="button" aria-label="row" onLongPress={held} />
      <Pressable role="button" aria-label="menu" onPress={menu} />
    </>,
  );
  const hold = new MouseEvent("mousedown", { bubbles: true, button: 0, buttons: 1 });
  await act(async () => {
    byRole("button", "row").dispatchEvent(hold);
    vi.advanceTimersByTime(1000);
  });
  // Plays the click on release, which lands on another control: `menu` must stay at 0.
  await press(byRole("button", "menu"));
  expect([held.mock.calls.length, menu.mock.calls.length]).toEqual([1, 0]);
  // The dropping is spent after one click, so this one takes `menu` from 0 to 1.
  await press(byRole("button", "menu"));
  expect(menu).toHaveBeenCalledTimes(1);
});
