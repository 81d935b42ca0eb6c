import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { useOneAtATime } from "./useOneAtATime";

function Start({ action }: { action: () => Promise<unknown> }) {
  const { run } = useOneAtATime(action);
  return <Pressable role="button" onPress={run} />;
}

test("an action runs again only after it has ended", async () => {
  const ends: ((value: unknown) => void)[] = [];
  await render(<Start action={() => new Promise((resolve) => ends.push(resolve))} />);
  await press(byRole("button"));
  await press(byRole("button"));
  expect(ends).toHaveLength(1);
  await act(async () => ends[0]?.(undefined));
  await press(byRole("button"));
  expect(ends).toHaveLength(2);
});
