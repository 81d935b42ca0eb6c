import type { Page } from "@playwright/test";

/**
 * Has the page's timers run late, as on a busy machine: those that are due at once wait for `text`, and
 * run before the browser lays it out.
 */
export const runLate = (page: Page, text: string) =>
  page.evaluate((text) => {
    const { setTimeout } = window;
    const late = new Set<() => void>();
    const later = (run: () => void, ms = 0) => {
      if (ms > 0) return setTimeout(run, ms);
      const once = () => late.delete(once) && run();
      late.add(once);
      // Without some of them the text might never come.
      return setTimeout(once, 1000);
    };
    window.setTimeout = later as typeof window.setTimeout;
    new MutationObserver((changes, observer) => {
      const added = changes.flatMap(({ addedNodes }) => [...addedNodes]);
      if (!added.some(({ textContent }) => textContent?.includes(text))) return;
      observer.disconnect();
      window.setTimeout = setTimeout;
      for (const run of late) run();
    }).observe(document.body, { childList: true, subtree: true });
  }, text);
