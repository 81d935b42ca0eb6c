import { useEffect, useState } from "react";
import { createRoot } from "react-dom/client";
import { Pressable } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { runEffectsInTime } from "./effectsInTime.web";

/** A button that waits for an answer, and hands it on when it is pressed. */
function Save({ onSave }: { onSave: (answer?: string) => void }) {
  const [answer, setAnswer] = useState<string>();
  useEffect(() => {
    const timer = setTimeout(setAnswer, 0, "new");
    return () => clearTimeout(timer);
  }, []);
  return <Pressable role="button" disabled={!answer} onPress={() => onSave(answer)} />;
}

function Clicking({ target }: { target: HTMLElement }) {
  useEffect(() => target.click(), [target]);
  return null;
}

/** Here React works as in the app: nothing waits for its effects. */
function openPage() {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", false);
  const stop = runEffectsInTime();
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  onTestFinished(() => {
    root.unmount();
    page.remove();
    stop();
    vi.unstubAllGlobals();
  });
  return { page, root };
}

test("a press on what has just been enabled counts, and does what it does now", async () => {
  const { page, root } = openPage();
  const enabled = new Promise<Element>((resolve) => {
    new MutationObserver(() => {
      const button = page.querySelector("button");
      if (button && !button.disabled) resolve(button);
    }).observe(page, { attributes: true, childList: true, subtree: true });
  });
  const onSave = vi.fn();
  root.render(<Save onSave={onSave} />);
  const button = await enabled;
  for (const type of ["pointerdown", "click"]) {
    button.dispatchEvent(new MouseEvent(type, { bubbles: true, detail: 1 }));
  }
  expect(onSave.mock.calls).toEqual([["new"]]);
});

test("React has nothing against a click that an effect makes, as to open a file picker", async () => {
  const complaint = vi.spyOn(console, "error").mockImplementation(() => {});
  onTestFinished(() => complaint.mockRestore());
  const { page, root } = openPage();
  await new Promise<Event>((resolve) => {
    page.onclick = resolve;
    root.render(<Clicking target={page} />);
  });
  expect(complaint).not.toHaveBeenCalled();
});
