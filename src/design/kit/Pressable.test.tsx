import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { expect, test, vi } from "vitest";
import { Pressable } from "./Pressable";

test("a button within a row is pressed alone, and neither is a <button>", async () => {
  const row = vi.fn();
  const inner = vi.fn();
  await render(
    <Pressable role="button" aria-label="row" onPress={row}>
      <Pressable role="button" aria-label="inner" onPress={inner} />
    </Pressable>,
  );
  await press(byRole("button", "inner"));
  expect([inner.mock.calls.length, row.mock.calls.length]).toEqual([1, 0]);
  expect(document.querySelector("button")).toBeNull();
});

test.each(["button", "radio", "menuitem"] as const)(
  "the space bar presses a %s once",
  async (role) => {
    const onPress = vi.fn();
    await render(<Pressable role={role} onPress={onPress} />);
    const element = byRole(role);
    await act(async () => {
      element.focus();
      for (const kind of ["keydown", "keyup"]) {
        element.dispatchEvent(
          new KeyboardEvent(kind, { key: " ", bubbles: true, cancelable: true }),
        );
      }
    });
    expect(onPress).toHaveBeenCalledTimes(1);
  },
);
