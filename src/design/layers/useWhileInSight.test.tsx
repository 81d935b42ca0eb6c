/*
 * Mounts the hook under a fake navigator, whose events the test sends by hand, and counts how
 * often the effect has started and stopped. The route list is replaced before its event goes out,
 * since the hook reads it both from the event and from `getState`.
 */
import { NavigationContext } from "@react-navigation/native";
import { render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { LayerKeyContext, layerRegistry } from "./layerRegistry";
import { useWhileInSight } from "./useWhileInSight";

type Listener = (event: { data: object }) => void;

/**
 * `stop` is defined below, which is fine as it is read only when the effect starts.
 */
const start = vi.fn(() => stop);
const stop = vi.fn();

function List() {
  useWhileInSight(start);
  return null;
}

test("what runs while a screen is in sight rests beneath a page, not beneath a sheet", async () => {
  const listeners = new Map<string, Listener>();
  let state = { routes: [{ key: "list" }] };
  const navigation = {
    getState: () => state,
    // One listener for each type is enough here: the hook adds a single one for "state" and one
    // for "transitionStart".
    addListener(type: string, listener: Listener) {
      listeners.set(type, listener);
      return () => listeners.delete(type);
    },
  };
  // The registry outlives the test, so the note is taken back at the end.
  layerRegistry.notePresentation("sheet", "formSheet");
  onTestFinished(() => layerRegistry.notePresentation("sheet", undefined));
  const mount = () =>
    render(
      <NavigationContext value={navigation as never}>
        <LayerKeyContext value="list">
          <List />
        </LayerKeyContext>
      </NavigationContext>,
    );
  const { unmount } = await mount();

  // 1 while the effect runs and 0 while it rests. A 2 would mean a start without a stop between.
  const runs = () => start.mock.calls.length - stop.mock.calls.length;
  const open = async (...keys: string[]) => {
    state = { routes: keys.map((key) => ({ key })) };
    await act(async () => listeners.get("state")?.({ data: { state } }));
    return runs();
  };
  // Leaves the routes as they are, as in a swipe that hasn't removed a page yet.
  const transition = async (closing: boolean) => {
    await act(async () => listeners.get("transitionStart")?.({ data: { closing } }));
    return runs();
  };
  expect(await open("home", "list", "sheet")).toBe(1);
  expect(await open("home", "list", "chat", "sheet")).toBe(0);
  // The chat is swiped away halfway, and let go.
  expect([await transition(false), await transition(true)]).toEqual([1, 0]);
  expect(await open("home", "list")).toBe(1);
  // Once on mounting, once as the swipe uncovered the list, and once when the chat was gone.
  // Opening the sheet started nothing anew.
  expect(start).toHaveBeenCalledTimes(3);
  await unmount();
  // Unmounting has to stop the running effect and remove both listeners.
  expect([runs(), listeners.size]).toEqual([0, 0]);

  // Mounted beneath a page, the effect has to wait until that page is gone.
  state = { routes: [{ key: "list" }, { key: "chat" }] };
  await mount();
  expect(runs()).toBe(0);
  expect(await open("list")).toBe(1);
});
