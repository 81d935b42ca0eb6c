import { expect, onTestFinished, test } from "vitest";
import { dropStrayClicks } from "./strayClicks";

dropStrayClicks();

test("the second click of a double click is dropped if its control has gone, and only then", () => {
  const heard: string[] = [];
  const control = (name: string) => {
    const button = document.body.appendChild(document.createElement("div"));
    button.tabIndex = 0;
    button.addEventListener("click", () => heard.push(name));
    onTestFinished(() => button.remove());
    return button;
  };
  const opener = control("opener");
  const backdrop = control("backdrop");
  const click = (element: HTMLElement, detail: number) =>
    element.dispatchEvent(new MouseEvent("click", { bubbles: true, cancelable: true, detail }));

  click(opener, 1);
  click(opener, 2);
  expect(heard.splice(0)).toEqual(["opener", "opener"]);
  // Beneath a sheet, or beneath a page, which hides the one before it.
  for (const cover of [
    () => opener.setAttribute("inert", ""),
    () => {
      opener.removeAttribute("inert");
      opener.checkVisibility = () => false;
    },
  ]) {
    click(opener, 1);
    cover();
    click(backdrop, 2);
    expect(heard.splice(0)).toEqual(["opener"]);
  }
  click(backdrop, 1);
  expect(heard).toEqual(["backdrop"]);
});
