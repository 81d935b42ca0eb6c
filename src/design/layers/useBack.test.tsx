import { render } from "@testing/render";
import { act } from "react";
import { expect, test } from "vitest";
import { Overlay } from "../kit/overlays/Overlay";
import { useBack } from "./useBack";

const asked: string[] = [];

function Layer({ name, handles = true, on }: { name: string; handles?: boolean; on?: boolean }) {
  useBack(() => {
    asked.push(name);
    return handles;
  }, on);
  return null;
}

const key = (type: string, init: KeyboardEventInit = {}) =>
  document.body.dispatchEvent(new KeyboardEvent(type, { key: "Escape", bubbles: true, ...init }));

/** Who was asked. */
async function pressEscape(init?: KeyboardEventInit) {
  asked.length = 0;
  await act(async () => {
    key("keydown", init);
    key("keyup");
  });
  return asked.join(" ");
}

test("Escape asks the newest layer first, its content before itself, and leaves input methods alone", async () => {
  const layers = (
    <>
      <Layer name="page" />
      <Layer name="sheet" />
      <Layer name="covered" handles={false} />
      <Layer name="closed" on={false} />
    </>
  );
  const { draw } = await render(layers);
  expect(await pressEscape()).toBe("covered sheet");
  expect(await pressEscape({ isComposing: true })).toBe("");
  await draw(
    <>
      {layers}
      <Overlay visible backdrop={{}} onClose={() => asked.push("dialog")}>
        <Layer name="within" handles={false} />
      </Overlay>
    </>,
  );
  expect(await pressEscape()).toBe("within dialog");
});
