import { announcer } from "./announcer";

/** So long a spoken text stays in the page. Who reads on there later mustn't come across it. */
const KEPT_MS = 5000;

export function announce(text: string): void {
  const line = document.createElement("p");
  line.textContent = text;
  announcer.append(line);
  setTimeout(() => line.remove(), KEPT_MS);
}
