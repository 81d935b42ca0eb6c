import { act, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { onTestFinished } from "vitest";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/**
 * Renders a view with react-native-web into an element of its own, and unmounts it when the test ends.
 * What is rendered in a portal, such as a menu, is in `document.body` too.
 */
export async function render(view: ReactNode) {
  const host = document.body.appendChild(document.createElement("div"));
  const root = createRoot(host);
  const draw = (next: ReactNode) => act(async () => root.render(next));
  const unmount = () => act(async () => root.unmount());
  onTestFinished(async () => {
    await unmount();
    host.remove();
  });
  await draw(view);
  return { host, draw, unmount };
}

/** The one element with this role and, if given, this accessible label or text. */
export function byRole(role: string, name?: string): HTMLElement {
  const found = [...document.querySelectorAll<HTMLElement>(`[role="${role}"]`)].filter(
    (element) =>
      name === undefined || (element.getAttribute("aria-label") ?? element.textContent) === name,
  );
  const [element, other] = found;
  if (!element || other) {
    throw new Error(`${found.length} elements with role ${role} and name ${name}`);
  }
  return element;
}

export const press = (element: Element) =>
  act(async () => {
    element.dispatchEvent(new MouseEvent("click", { bubbles: true, cancelable: true }));
  });

/** Types as the browser reports it: React hears only of values set past its own setter. */
export const type = (field: HTMLInputElement | HTMLTextAreaElement, text: string) =>
  act(async () => {
    Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), "value")?.set?.call(field, text);
    field.dispatchEvent(new Event("input", { bubbles: true }));
  });
