import { expect, test, vi } from "vitest";
import { createLayerRegistry } from "./layerRegistry";

const Old = () => null;
const New = () => null;

const open = (...keys: string[]) => ({ routes: keys.map((key) => ({ key })) });

test("the top layer follows the sheets that are open", () => {
  const layers = createLayerRegistry();
  const changed = vi.fn();
  layers.subscribeTopLayer(changed);

  layers.setLayerState(open("home", "chat"));
  expect([layers.getTopLayer(), changed.mock.calls.length]).toEqual([null, 0]);

  layers.notePresentation("search", "formSheet");
  layers.setLayerState(open("home", "chat", "search"));
  expect([layers.getTopLayer(), changed.mock.calls.length]).toEqual(["search", 1]);

  layers.setLayerState(open("home", "chat", "search", "project"));
  expect(layers.getTopLayer()).toBeNull();

  layers.setLayerState(open("home"));
  layers.setLayerState(open("home", "search"));
  expect(layers.getTopLayer()).toBeNull();
});

test("a toast has exactly one host: that of the top layer, its own before the fallback", () => {
  const layers = createLayerRegistry();
  const draws = (key: string | null, fallback: boolean) =>
    layers.shouldRenderToastHost(key, layers.getTopLayer(), fallback, layers.hasToastHost(key));
  layers.registerToastHost(null);
  layers.notePresentation("sheet", "formSheet");
  layers.setLayerState(open("home", "sheet"));
  expect([draws(null, false), draws("home", true), draws("sheet", true)]).toEqual([
    false,
    false,
    true,
  ]);

  const remove = layers.registerToastHost("sheet");
  const removeSecond = layers.registerToastHost("sheet");
  expect([draws("sheet", true), draws("sheet", false)]).toEqual([false, true]);
  remove();
  remove();
  expect(draws("sheet", true)).toBe(false);
  removeSecond();
  expect(draws("sheet", true)).toBe(true);
});

test("an overlay that registers again takes its own place", () => {
  const layers = createLayerRegistry();
  const removeOld = layers.registerLayerOverlay("banner", Old);
  const removeNew = layers.registerLayerOverlay("banner", New);
  removeOld();
  expect(layers.getLayerOverlays()).toEqual([{ id: "banner", component: New }]);
  expect(layers.getLayerOverlays()).toBe(layers.getLayerOverlays());
  removeNew();
  expect(layers.getLayerOverlays()).toEqual([]);
});
