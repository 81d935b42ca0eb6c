import { byRole, render } from "@testing/render";
import { act } from "react";
import { Pressable } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { OpenCard } from "./OpenCard";

test("a card takes no press until it could be read, and none just after another has come or gone", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const pass = (ms: number) => act(async () => vi.advanceTimersByTime(ms));
  const cards = (...names: string[]) =>
    names.map((name) => (
      <OpenCard key={name}>
        <Pressable role="button" aria-label={name} />
      </OpenCard>
    ));
  const takesPresses = (name: string) =>
    getComputedStyle(byRole("button", name).parentElement as Element).pointerEvents !== "none";

  const { draw } = await render(cards("first", "second"));
  await pass(699);
  expect(takesPresses("second")).toBe(false);
  await pass(1);
  expect(takesPresses("second")).toBe(true);
  await draw(cards("second"));
  expect(takesPresses("second")).toBe(false);
  await pass(700);
  expect(takesPresses("second")).toBe(true);
  await draw(cards("second", "third"));
  expect([takesPresses("second"), takesPresses("third")]).toEqual([false, false]);
});
