import type { Page } from "@playwright/test";

/** The browser's way to say that the app leaves the front, or comes back to it. */
export const putAway = (page: Page, away: boolean): Promise<void> =>
  page.evaluate(
    (value) => {
      Object.defineProperty(document, "visibilityState", { value, configurable: true });
      document.dispatchEvent(new Event("visibilitychange"));
    },
    away ? "hidden" : "visible",
  );

export async function leaveAndReturn(page: Page): Promise<void> {
  await putAway(page, true);
  await putAway(page, false);
}
