import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { Pressable, Text } from "react-native";
import { expect, test } from "vitest";
import { useChoice } from "./useChoice";

type Props = { saved: string; save: (choice: string) => Promise<unknown> };

function Choice({ saved, save }: Props) {
  const { choice, choose } = useChoice(save);
  return (
    <>
      <Text>{choice ?? saved}</Text>
      {["a", "b", "c", "d"].map((name) => (
        <Pressable key={name} role="button" aria-label={name} onPress={() => choose(name)} />
      ))}
    </>
  );
}

test("the last of several quick choices is shown throughout, and saved last", async () => {
  const saves: { choice: string; end: (value: unknown) => void }[] = [];
  const save = (choice: string) => new Promise((end) => saves.push({ choice, end }));
  const { host, draw } = await render(<Choice saved="a" save={save} />);
  for (const name of ["b", "c", "d"]) await press(byRole("button", name));
  expect(host.textContent).toBe("d");
  expect(saves.map(({ choice }) => choice)).toEqual(["b"]);

  await act(async () => saves[0]?.end(undefined));
  await draw(<Choice saved="b" save={save} />);
  expect(host.textContent).toBe("d");
  expect(saves.map(({ choice }) => choice)).toEqual(["b", "d"]);

  // It couldn't be saved.
  await act(async () => saves[1]?.end(undefined));
  expect(host.textContent).toBe("b");
});
