import { render } from "@testing/render";
import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useOverlayTurn } from "./overlayTurn.ios";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const Layer = ({ name, visible }: { name: string; visible: boolean }) =>
  useOverlayTurn(visible) ? name : "";

test("on ios a dialog waits until the menu that opened it has gone", async () => {
  const view = (open?: "menu" | "dialog") => (
    <>
      <Layer name="menu" visible={open === "menu"} />
      <Layer name="dialog" visible={open === "dialog"} />
    </>
  );
  const { host, draw } = await render(view("menu"));
  await act(() => vi.advanceTimersByTimeAsync(1));
  expect(host.textContent).toBe("menu");

  await draw(view("dialog"));
  await act(() => vi.advanceTimersByTimeAsync(300));
  expect(host.textContent).toBe("");
  await act(() => vi.advanceTimersByTimeAsync(300));
  expect(host.textContent).toBe("dialog");

  // Also if the phone's clock was fast and is set right.
  await draw(view());
  vi.setSystemTime(Date.now() - 3_600_000);
  await draw(view("menu"));
  await act(() => vi.advanceTimersByTimeAsync(600));
  expect(host.textContent).toBe("menu");
});
