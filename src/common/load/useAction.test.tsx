import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { watchToast } from "@testing/watchToast";
import { act } from "react";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { NetworkError } from "@/core/api/errors";
import { useAction } from "./useAction";

const toast = watchToast();

type Props = { action: () => Promise<unknown>; failed?: string; after: () => Promise<unknown> };

function Start({ action, ...options }: Props) {
  return <Pressable role="button" onPress={useAction(action, options).run} />;
}

test.each<[string | undefined, string]>([
  [undefined, "Network connection failed. Check your network and try again"],
  ["Couldn’t save. Try again.", "Couldn’t save. Try again."],
])("a failure is told as %s, and the next press counts after the reload", async (failed, told) => {
  let actions = 0;
  let end = () => {};
  const action = async () => {
    actions += 1;
    throw new NetworkError();
  };
  const after = () =>
    new Promise<void>((resolve) => {
      end = resolve;
    });
  await renderWithService(<Start action={action} failed={failed} after={after} />);
  await press(byRole("button"));
  expect(toast()).toBe(told);
  await press(byRole("button"));
  expect(actions).toBe(1);
  await act(async () => end());
  await press(byRole("button"));
  expect(actions).toBe(2);
});

test("what fails once its user has gone is no business of the next one", async () => {
  let fail = (_error: Error) => {};
  const action = () =>
    new Promise((_resolve, reject) => {
      fail = reject;
    });
  const { signIn } = await renderWithService(<Start action={action} after={async () => {}} />);
  await press(byRole("button"));
  await signIn("usr_jonas");
  await act(async () => fail(new Error("No such file")));
  expect(toast()).toBeUndefined();
});
