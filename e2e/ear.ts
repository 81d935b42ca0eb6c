import type { Page } from "@playwright/test";

/**
 * What a screen reader says by itself on each page of this window from now on, in order: what comes into
 * a live region. One that says "status" has to stand there before, an alert hasn't.
 */
export async function listenTo(page: Page): Promise<string[]> {
  const heard: string[] = [];
  await page.exposeFunction("hear", (text: string) => heard.push(text));
  await page.addInitScript(() => {
    const REGION = "[role=status], [role=alert], [aria-live=polite], [aria-live=assertive]";
    const HIDDEN = "[inert], [aria-hidden=true]";
    const known = new WeakSet<Element>();
    const say = (text: string | null) => {
      if (text?.trim()) (window as unknown as { hear(text: string): void }).hear(text.trim());
    };
    new MutationObserver((changes) => {
      const whole = new Set<Element>();
      for (const { target, addedNodes, type } of changes) {
        for (const node of type === "childList" ? addedNodes : [target]) {
          const element = node instanceof Element ? node : node.parentElement;
          // What was said may have left its region by now.
          const region = (target instanceof Element ? target : element)?.closest(REGION);
          if (region?.getAttribute("aria-atomic") === "false") {
            if (known.has(region)) say(node.textContent);
          } else if (region) whole.add(region);
          for (const inside of element?.querySelectorAll(REGION) ?? []) whole.add(inside);
        }
      }
      for (const region of whole) {
        const speaks = known.has(region) || region.matches("[role=alert]");
        if (speaks && region.isConnected && !region.closest(HIDDEN)) say(region.textContent);
      }
      for (const region of document.querySelectorAll(REGION)) known.add(region);
    }).observe(document, { childList: true, characterData: true, subtree: true });
  });
  return heard;
}
