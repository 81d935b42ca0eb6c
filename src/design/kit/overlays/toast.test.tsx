import { render } from "@testing/render";
import { act } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { afterEach, expect, test, vi } from "vitest";
import { ToastHost } from "./ToastHost";
import { showToast } from "./toastStore";

afterEach(() => {
  vi.useRealTimers();
});

test("a second toast takes the place of the first and stays its whole time", async () => {
  vi.useFakeTimers();
  await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ToastHost />
    </SafeAreaInsetsContext>,
  );
  const after = async (ms: number) => {
    await act(async () => vi.advanceTimersByTime(ms));
    return document.querySelector('[role="alert"]')?.textContent;
  };
  act(() => showToast("Archived"));
  expect(await after(1000)).toBe("Archived");
  act(() => showToast("Copied"));
  expect(await after(2199)).toBe("Copied");
  expect(await after(1)).toBeUndefined();
});
