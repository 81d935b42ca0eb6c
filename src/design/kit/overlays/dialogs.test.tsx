import { byRole, press, render, type } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { LayerOverlays } from "../../layers/LayerOverlays";
import { confirmAlert } from "./confirmAlert";
import { usePrompt } from "./usePrompt";

const field = () => {
  const input = document.querySelector("input");
  if (!input) throw new Error("no field");
  return input;
};

type PageProps = { onDraw: (open: ReturnType<typeof usePrompt>[1]) => void };

function Page({ onDraw }: PageProps) {
  const [dialog, open] = usePrompt();
  onDraw(open);
  return dialog;
}

test("a question is answered by its buttons and is gone then", async () => {
  await render(<LayerOverlays layerKey={null} />);
  const ask = async () => {
    const answer = { now: undefined as boolean | undefined };
    await act(async () => {
      confirmAlert({ title: "Delete account?", confirm: "Delete" }).then((yes) => {
        answer.now = yes;
      });
    });
    return answer;
  };

  const first = await ask();
  await press(byRole("button", "Delete"));
  const second = await ask();
  await press(byRole("button", "Cancel"));
  expect([first.now, second.now]).toEqual([true, false]);

  await act(async () => void confirmAlert({ title: "Not saved", confirm: "OK", cancel: null }));
  expect(byRole("alertdialog").textContent).toBe("Not savedOK");
  await press(byRole("button", "OK"));
  expect(document.querySelector('[role="alertdialog"]')).toBeNull();
});

test("a prompt hands over what was typed, spaces included, and nothing when it is left", async () => {
  const onSubmit = vi.fn();
  let open: ReturnType<typeof usePrompt>[1] = () => {};
  await render(
    <Page
      onDraw={(ask) => {
        open = ask;
      }}
    />,
  );

  await act(async () => open({ title: "Rename", value: "Old", onSubmit }));
  expect(field().value).toBe("Old");
  await type(field(), " New ");
  await press(byRole("button", "Cancel"));
  expect(onSubmit).not.toHaveBeenCalled();

  await act(async () => open({ title: "Rename", onSubmit }));
  await type(field(), " New ");
  await press(byRole("button", "Save"));
  expect(onSubmit.mock.calls).toEqual([[" New "]]);
});

test("a dialog takes no press that was meant for what lies beneath it", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  await render(<LayerOverlays layerKey={null} />);
  await act(async () => void confirmAlert({ title: "Disconnect?", confirm: "Disconnect" }));
  const takesPresses = () => {
    const { parentElement } = byRole("alertdialog");
    return parentElement && getComputedStyle(parentElement).pointerEvents !== "none";
  };
  expect(takesPresses()).toBe(false);
  await act(async () => vi.advanceTimersByTime(500));
  expect(takesPresses()).toBe(true);
  await press(byRole("button", "Disconnect"));
});
