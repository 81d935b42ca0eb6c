import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { watchToast } from "@testing/watchToast";
import { act } from "react";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { NetworkError, toApiError } from "@/core/api/errors";
import { useAction } from "./useAction";

const toast = watchToast();

type Props = { action: () => Promise<unknown>; failed?: string; after: () => Promise<unknown> };

function Start({ action, ...options }: Props) {
  const { run, underWay } = useAction(action, options);
  return <Pressable role="button" aria-busy={underWay} onPress={run} />;
}

test.each<[string | undefined, string]>([
  [undefined, "Network connection failed. Check your network and try again"],
  ["Couldn’t save. Try again.", "Couldn’t save. Try again."],
])(
  "a failure is told as %s, and the next press counts before the reload has ended",
  async (failed, told) => {
    let actions = 0;
    const reloads: (() => void)[] = [];
    const action = async () => {
      actions += 1;
      throw new NetworkError();
    };
    const after = () =>
      new Promise<void>((resolve) => {
        reloads.push(resolve);
      });
    await renderWithService(<Start action={action} failed={failed} after={after} />);
    await press(byRole("button"));
    expect(toast()).toBe(told);
    await press(byRole("button"));
    expect(actions).toBe(2);
    const isBusy = () => byRole("button").getAttribute("aria-busy");
    for (const end of reloads) {
      expect(isBusy()).toBe("true");
      await act(async () => end());
    }
    expect(isBusy()).not.toBe("true");
  },
);

test.each([
  [{ code: "NOT_FOUND" }, "This item doesn’t exist or was deleted"],
  [{ code: "CONFLICT", details: { reason: "machine_revoked" } }, "This device was removed"],
  [
    { code: "ENV_NOT_READY", details: { reason: "no_local_folder" } },
    "This project’s folder wasn’t found on that computer",
  ],
  [{ code: "ENV_NOT_READY" }, "Try again."],
  [{ code: "RATE_LIMITED" }, "Try again."],
  [{ code: "CONFLICT" }, "Try again."],
  [undefined, "Try again."],
])("nobody is asked to try again where the service’s %j says what helps", async (body, told) => {
  const action = () => Promise.reject(toApiError(404, body));
  await renderWithService(<Start action={action} failed="Try again." after={async () => {}} />);
  await press(byRole("button"));
  expect(toast()).toBe(told);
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
