const GROUPS = '[role="menu"], [role="radiogroup"]';
const ITEMS = '[tabindex="0"], input, textarea';

type Step = (at: number, count: number) => number;

const next: Step = (at, count) => (at + 1) % count;
const previous: Step = (at, count) => (at - 1 + count) % count;

const STEPS: ReadonlyMap<string, Step> = new Map([
  ["ArrowDown", next],
  ["ArrowRight", next],
  ["ArrowUp", previous],
  ["ArrowLeft", previous],
  ["Home", () => 0],
  ["End", (_, count) => count - 1],
]);

/**
 * Moves the focus within the menu, picker or radio group around a control. It chooses nothing: in some
 * groups a choice takes effect at once. Returns whether the key was one that moves.
 */
export function moveByKey(from: EventTarget, key: string): boolean {
  const step = STEPS.get(key);
  const group = from instanceof Element && from.closest(GROUPS);
  if (!step || !group) return false;
  const items = [...group.querySelectorAll<HTMLElement>(ITEMS)];
  items[step(items.indexOf(from as HTMLElement), items.length)]?.focus();
  return true;
}
