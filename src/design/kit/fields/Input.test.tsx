/*
 * Types into an input whose text lives in a store, and checks the two apart: the field keeps the
 * sign, while the store gets the text without it.
 */
import { render, type } from "@testing/render";
import { act } from "react";
import { expect, test } from "vitest";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { ThemeProvider } from "../../theme/ThemeProvider";
import { Input } from "./Input";

const message = createStore(() => "");

const Message = () => (
  <Input value={useStore(message)} onChangeText={(text) => message.setState(text, true)} />
);

test("the sign of an iPhone’s keyboard that listens stays in the field, and nobody else hears of it", async () => {
  const { host } = await render(
    <ThemeProvider>
      <Message />
    </ThemeProvider>,
  );
  const field = host.querySelector("input") as HTMLInputElement;
  for (const [typed, text] of [
    ["\uFFFC", ""],
    ["How late\uFFFC is it", "How late is it"],
    ["How late is it?\uFFFC", "How late is it?"],
  ] as const) {
    await type(field, typed);
    expect([field.value, message.getState()]).toEqual([typed, text]);
  }
  // Now the text comes from the store, not by typing, and replaces the field's. The second one
  // equals the last typed text without its sign, which still mustn't come back.
  for (const text of ["", "How late is it?"]) {
    await act(async () => message.setState(text, true));
    expect(field.value).toBe(text);
  }
});
