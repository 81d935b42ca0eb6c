/*
 * Sends hand-made clicks to three focusable elements and records whose handlers run. A repeat
 * click gets through on the control that the first one met, and is dropped on another.
 */
import { expect, onTestFinished, test } from "vitest";
import { dropStrayClicks } from "./strayClicks.web";

dropStrayClicks();

test("the second click of a double click is dropped if it meets another control", () => {
  const heard: string[] = [];
  // The tab index matters: the code under test takes the nearest element with one as the control.
  const control = (name: string) => {
    const button = document.body.appendChild(document.createElement("div"));
    button.tabIndex = 0;
    button.addEventListener("click", () => heard.push(name));
    onTestFinished(() => button.remove());
    return button;
  };
  const opener = control("opener");
  const backdrop = control("backdrop");
  const row = control("row");
  // The browser's click count is `detail`, so 2 stands for the second click of a double click.
  const click = (element: HTMLElement, detail: number) =>
    element.dispatchEvent(new MouseEvent("click", { bubbles: true, cancelable: true, detail }));

  click(opener, 1);
  click(opener, 2);
  expect(heard.splice(0)).toEqual(["opener", "opener"]);
  // A sheet has come up over it.
  click(opener, 1);
  click(backdrop, 2);
  expect(heard.splice(0)).toEqual(["opener"]);
  // A count of 1 begins anew, so the backdrop, which was just refused a click, now gets one and
  // becomes the pressed control.
  click(backdrop, 1);
  // A list has moved the next row under the finger.
  click(row, 2);
  expect(heard).toEqual(["backdrop"]);
});
