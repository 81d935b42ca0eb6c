import { NavigationContext } from "@react-navigation/native";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { act } from "react";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { useOpenOutside } from "./useOpenOutside";

function File({ ask }: { ask: () => Promise<string> }) {
  const { run } = useOpenOutside(ask);
  return <Pressable role="button" onPress={run} />;
}

test("what is pressed again and again opens once, and not over another screen", async () => {
  const opened: (string | undefined)[] = [];
  const asked: ((address: string) => void)[] = [];
  let inFront = true;
  await renderWithService(
    <NavigationContext value={{ isFocused: () => inFront } as never}>
      <File ask={() => new Promise((resolve) => asked.push(resolve))} />
    </NavigationContext>,
    { platform: { openExternal: (address) => opened.push(address) } },
  );
  for (let presses = 0; presses < 3; presses += 1) await press(byRole("button"));
  await act(async () => asked.shift()?.("https://files.test/first"));
  await press(byRole("button"));
  inFront = false;
  await act(async () => asked.shift()?.("https://files.test/second"));
  expect([opened, asked]).toEqual([["https://files.test/first"], []]);
});
