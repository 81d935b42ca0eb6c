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
  const view = (menu: boolean) => (
    <>
      <Layer name="menu" visible={menu} />
      <Layer name="dialog" visible={!menu} />
    </>
  );
  const { host, draw } = await render(view(true));
  await act(() => vi.advanceTimersByTimeAsync(1));
  expect(host.textContent).toBe("menu");

  await draw(view(false));
  await act(() => vi.advanceTimersByTimeAsync(300));
  expect(host.textContent).toBe("");
  await act(() => vi.advanceTimersByTimeAsync(300));
  expect(host.textContent).toBe("dialog");
});
