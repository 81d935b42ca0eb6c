import { render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { KeepAwake } from "./KeepAwake";

test("a screen stays on for an hour, which an interruption doesn’t begin anew, and for another one with a new key", async () => {
  vi.useFakeTimers();
  const locks = new Set<object>();
  const request = async () => {
    const lock = { release: () => locks.delete(lock) };
    locks.add(lock);
    return lock;
  };
  Object.defineProperty(navigator, "wakeLock", { value: { request }, configurable: true });
  onTestFinished(() => {
    vi.useRealTimers();
    Reflect.deleteProperty(navigator, "wakeLock");
  });
  const pass = (minutes: number) => act(() => vi.advanceTimersByTimeAsync(minutes * 60_000));
  const { draw } = await render(<KeepAwake key="first" />);
  await pass(59);
  expect(locks.size).toBe(1);
  await draw(<KeepAwake key="second" />);
  await pass(30);
  await draw(<KeepAwake key="second" on={false} />);
  expect(locks.size).toBe(0);
  await draw(<KeepAwake key="second" />);
  await pass(29);
  expect(locks.size).toBe(1);
  await pass(1);
  expect(locks.size).toBe(0);
});
