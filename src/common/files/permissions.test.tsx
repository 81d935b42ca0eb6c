import { byRole, press, render } from "@testing/render";
import { watchToast } from "@testing/watchToast";
import { act } from "react";
import { expect, test } from "vitest";
import { LayerOverlays } from "@/design";
import { ensurePermission } from "./permissions";

const told = watchToast();

test.each([
  ["refused for now", async () => ({ granted: false, canAskAgain: true })],
  ["not to be asked for", () => Promise.reject(new Error("no microphone"))],
])("a permission that is %s is told in a toast", async (_name, request) => {
  expect(await ensurePermission(request, "microphone")).toBe(false);
  expect(told()).toBe("Microphone access is off");
});

test("refused for good, it leads to the settings, or says that there are none", async () => {
  await render(<LayerOverlays layerKey={null} />);
  let granted: Promise<boolean> | undefined;
  await act(async () => {
    granted = ensurePermission(async () => ({ granted: false, canAskAgain: false }), "microphone");
  });
  await press(byRole("button", "Open Settings"));
  expect(await granted).toBe(false);
  expect(told()).toBe("Couldn’t open Settings");
});
