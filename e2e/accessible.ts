import { AxeBuilder } from "@axe-core/playwright";
import { expect, type Page } from "@playwright/test";

/** What axe-core finds wrong with the page as it stands: a line for each element. */
async function violations(page: Page, ...rules: string[]): Promise<string[]> {
  // The app has no frames from elsewhere, for which axe would open a second page each time.
  const axe = new AxeBuilder({ page }).setLegacyMode();
  if (rules.length > 0) axe.withRules(rules);
  const { violations } = await axe.analyze();
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, any, all, none }) => {
      const [why] = [...any, ...all, ...none];
      return `${id}: ${why?.message} ${html}`;
    }),
  );
}

/**
 * Holds what shows now against the rules for accessible pages, in light and in dark mode. Asks again for
 * a while, since colours are still on their way while a page fades in.
 */
export async function expectAccessible(page: Page): Promise<void> {
  const patience = { timeout: 20_000 };
  await page.emulateMedia({ colorScheme: "light" });
  await expect.poll(() => violations(page), patience).toEqual([]);
  // Only colours depend on the mode.
  await page.emulateMedia({ colorScheme: "dark" });
  await expect.poll(() => violations(page, "color-contrast"), patience).toEqual([]);
}
