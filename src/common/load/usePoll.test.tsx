import { NavigationContext } from "@react-navigation/native";
import { render } from "@testing/render";
import { showApp } from "@testing/showApp";
import { act, type ReactNode } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useForeground } from "./useForeground";
import { usePoll } from "./usePoll";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  showApp("visible");
});

const seen: string[] = [];

let inFocus = true;
const screen = { isFocused: () => inFocus };
const onScreen = (page: ReactNode) => (
  <NavigationContext value={screen as never}>{page}</NavigationContext>
);

function Page({ name, on }: { name: string; on: boolean }) {
  usePoll(() => seen.push(`tick ${name}`), 1000, on);
  useForeground(() => seen.push(`back ${name}`));
  return null;
}

test("ticks are left out in the background and beneath another screen, and the return is told once", async () => {
  const { draw } = await render(onScreen(<Page name="a" on />));
  expect(seen).toEqual([]);
  await draw(onScreen(<Page name="b" on />));
  act(() => vi.advanceTimersByTime(1000));
  act(() => showApp("hidden"));
  act(() => vi.advanceTimersByTime(3000));
  act(() => showApp("visible"));
  act(() => vi.advanceTimersByTime(1000));
  expect(seen).toEqual(["tick b", "back b", "tick b"]);
  inFocus = false;
  act(() => vi.advanceTimersByTime(1000));
  inFocus = true;
  await draw(onScreen(<Page name="c" on={false} />));
  act(() => vi.advanceTimersByTime(5000));
  expect(seen).toHaveLength(3);
});
