/*
 * Mounts several back handlers at once, presses Escape and compares the names of those that were
 * asked, in order. The handlers write to one shared list, and whether a handler returns true
 * decides if the next older one is asked too.
 */
import {
  NavigationContext,
  type NavigationProp,
  type ParamListBase,
} from "@react-navigation/native";
import { render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test } from "vitest";
import { Overlay } from "../kit/overlays/Overlay";
import { LayerOverlays } from "./LayerOverlays";
import { layerRegistry } from "./layerRegistry";
import { useBack } from "./useBack";

const asked: string[] = [];

/**
 * With `handles` false it is asked but declines, so the question passes on to the next.
 */
function Layer({ name, handles = true, on }: { name: string; handles?: boolean; on?: boolean }) {
  useBack(() => {
    asked.push(name);
    return handles;
  }, on);
  return null;
}

/** Stands in for the navigator, which tells each screen whether it is in front. */
const beneath = { isFocused: () => false } as NavigationProp<ParamListBase>;

/**
 * The event starts at the body and has to bubble to reach listeners on the window.
 */
const key = (type: string, init: KeyboardEventInit = {}) =>
  document.body.dispatchEvent(new KeyboardEvent(type, { key: "Escape", bubbles: true, ...init }));

/** Who was asked. */
async function pressEscape(init?: KeyboardEventInit) {
  // Emptied first, so that the answer holds only what this press has asked.
  asked.length = 0;
  await act(async () => {
    // Only the keydown takes `init`: a composing Escape is told by its keydown, and the keyup that
    // follows must then do nothing.
    key("keydown", init);
    key("keyup");
  });
  return asked.join(" ");
}

test("Escape asks the newest layer first, its content before itself, and leaves input methods alone", async () => {
  onTestFinished(
    layerRegistry.registerLayerOverlay("question", () => <Layer name="question" handles={false} />),
  );
  const layers = (
    <>
      <Layer name="page" />
      <Layer name="sheet" />
      <Layer name="covered" handles={false} />
      <Layer name="closed" on={false} />
      <NavigationContext value={beneath}>
        <Layer name="beneath" />
        <LayerOverlays layerKey={null} />
      </NavigationContext>
    </>
  );
  const { draw } = await render(layers);
  // The question is the newest and declines, "beneath" isn't in front and "closed" is off,
  // "covered" declines, and the sheet handles it, so the page is never asked.
  expect(await pressEscape()).toBe("question covered sheet");
  expect(await pressEscape({ isComposing: true })).toBe("");
  await draw(
    <>
      {layers}
      <Overlay visible backdrop={{}} onClose={() => asked.push("dialog")}>
        <Layer name="within" handles={false} />
      </Overlay>
    </>,
  );
  // The content declines and the dialog around it is asked next. It handles the press, so none of
  // the older layers appear.
  expect(await pressEscape()).toBe("within dialog");
});
