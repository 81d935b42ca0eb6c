import { announcer } from "./announcer";

/** Whoever walks through the page mustn't find it there later. */
const KEPT_MS = 5000;

export function announce(text: string): void {
  const line = document.createElement("p");
  line.textContent = text;
  announcer.append(line);
  setTimeout(() => line.remove(), KEPT_MS);
}
