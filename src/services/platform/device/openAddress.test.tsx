/*
 * Checks the `openAddress` that opens tabs with `window.open`: at once while a press still counts,
 * and only after a question once it doesn't.
 */
import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { LayerOverlays } from "@/design/layers/LayerOverlays";
import { openAddress } from "./openAddress";

test("an address that comes long after a press opens with another one, which names its host", async () => {
  const activation = { isActive: true };
  // `activation` is handed over as an object, so changing its `isActive` later is seen;
  // `configurable` lets the cleanup delete the property.
  Object.defineProperty(navigator, "userActivation", { value: activation, configurable: true });
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  onTestFinished(() => {
    open.mockRestore();
    Reflect.deleteProperty(navigator, "userActivation");
  });
  const opened = () => open.mock.calls.map(([url]) => url);
  await render(<LayerOverlays layerKey={null} />);

  await act(async () => openAddress("https://one.example/a"));
  expect(opened()).toEqual(["https://one.example/a"]);

  activation.isActive = false;
  // Not awaited, because the promise stays open until the dialog is answered.
  await act(async () => void openAddress("https://two.example/b"));
  expect(byRole("alertdialog").textContent).toContain("two.example");
  await press(byRole("button", "Cancel"));
  await act(async () => void openAddress("mailto:help@three.example"));
  expect(byRole("alertdialog").textContent).toContain("help@three.example");
  await press(byRole("button", "Open in browser"));
  expect(opened()).toEqual(["https://one.example/a", "mailto:help@three.example"]);
});
