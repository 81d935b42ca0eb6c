import { NavigationContext } from "@react-navigation/native";
import { byRole, render } from "@testing/render";
import { act } from "react";
import { Pressable } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { OpenCard } from "./OpenCard";
import { UserScrollCtx } from "./userScroll";

test("a card takes no press until it could be read, and none by pointer that comes just after it has moved", async () => {
  vi.useFakeTimers();
  let lowerEdge = 500;
  let width = 400;
  let isCovered = false;
  let isUserScrolling = false;
  const onPress = vi.fn();
  const measured = vi
    .spyOn(Element.prototype, "getBoundingClientRect")
    .mockImplementation(() => new DOMRect(0, 0, width, lowerEdge));
  onTestFinished(() => {
    vi.useRealTimers();
    measured.mockRestore();
  });
  const pass = (ms: number) => act(async () => vi.advanceTimersByTime(ms));
  const deny = () => byRole("button", "Deny");
  const takesPresses = () =>
    getComputedStyle(deny().parentElement as Element).pointerEvents !== "none";
  /** A pointer's click counts from one; keys and screen readers send none. */
  const presses = async (detail: number) => {
    onPress.mockClear();
    const click = new MouseEvent("click", { bubbles: true, cancelable: true, detail });
    await act(async () => void deny().dispatchEvent(click));
    return onPress.mock.calls.length;
  };

  await render(
    <NavigationContext value={{ isFocused: () => !isCovered } as never}>
      <UserScrollCtx value={() => isUserScrolling}>
        <OpenCard>
          <Pressable role="button" aria-label="Deny" onPress={onPress} />
        </OpenCard>
      </UserScrollCtx>
    </NavigationContext>,
  );
  await pass(699);
  expect(takesPresses()).toBe(false);
  await pass(1);
  expect([takesPresses(), await presses(1)]).toEqual([true, 1]);

  lowerEdge -= 36;
  expect([await presses(1), await presses(0)]).toEqual([0, 1]);
  await pass(100);
  expect(takesPresses()).toBe(false);
  await pass(800);
  expect([takesPresses(), await presses(1)]).toEqual([true, 1]);

  isUserScrolling = true;
  lowerEdge -= 200;
  expect(await presses(1)).toBe(1);
  await pass(100);
  isUserScrolling = false;
  expect([takesPresses(), await presses(1)]).toEqual([true, 1]);

  // The window has become narrower, and another button stands under the pointer.
  width -= 100;
  expect(await presses(1)).toBe(0);
  await pass(900);
  expect([takesPresses(), await presses(1)]).toEqual([true, 1]);

  isCovered = true;
  await pass(900);
  isCovered = false;
  expect([takesPresses(), await presses(1)]).toEqual([false, 0]);
  await pass(900);
  expect([takesPresses(), await presses(1)]).toEqual([true, 1]);
});
