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

/** Which state makes a control of each role more than a name. */
const STATE_OF: Record<string, string> = {
  checkbox: "aria-checked",
  menuitemcheckbox: "aria-checked",
  menuitemradio: "aria-checked",
  radio: "aria-checked",
  slider: "aria-valuenow",
  switch: "aria-checked",
  tab: "aria-selected",
};

/** Controls of which a screen reader couldn't say what they are, or how they stand. */
async function silences(page: Page): Promise<string[]> {
  const browser = await page.context().newCDPSession(page);
  const { nodes } = await browser.send("Accessibility.getFullAXTree");
  await browser.detach();
  const nameless = nodes.filter(
    ({ ignored, role, name, properties = [] }) =>
      !ignored &&
      !name?.value &&
      // What merely scrolls takes the focus too.
      !["RootWebArea", "generic"].includes(String(role?.value)) &&
      properties.some((each) => each.name === "focusable" && each.value.value),
  );
  const others = await page.evaluate((states) => {
    const scrolls = (element: Element) => /auto|scroll/.test(getComputedStyle(element).overflow);
    const roleless = [...document.querySelectorAll("div[tabindex='0']:not([role])")];
    const stateless = Object.entries(states).flatMap(([role, state]) => [
      ...document.querySelectorAll(`[role=${role}]:not([${state}], input)`),
    ]);
    return [...roleless.filter((element) => !scrolls(element)), ...stateless].map(
      (element) => `no role or state: ${element.outerHTML.slice(0, 200)}`,
    );
  }, STATE_OF);
  return [...nameless.map(({ role }) => `no name: ${role?.value}`), ...others];
}

/**
 * Holds what shows now against the rules for accessible pages, in light and in dark mode. Asks again for
 * a while, since colours are still on their way while a page fades in.
 */
export async function expectAccessible(page: Page): Promise<void> {
  const patience = { timeout: 20_000 };
  await page.emulateMedia({ colorScheme: "light" });
  await expect.poll(() => violations(page), patience).toEqual([]);
  await expect.poll(() => silences(page), patience).toEqual([]);
  // Only colours depend on the mode.
  await page.emulateMedia({ colorScheme: "dark" });
  await expect.poll(() => violations(page, "color-contrast"), patience).toEqual([]);
}
