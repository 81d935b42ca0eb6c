import { expectAccessible } from "./accessible";
import { expect, test } from "./journey";
import { visit } from "./visit";

/** An address, a text that shows in the end, and what is pressed there to get to it. */
type Way = [address: string, shows: string, ...presses: (string | RegExp)[]];

/** What opens within a screen. The screens themselves are in `allScreens.spec.ts`. */
const WAYS: readonly Way[] = [
  ["/new", "Start empty", "No project"],
  ["/new", "Photo Library", "Attach"],
  ["/chat/ses_tides", "Rename", "Why the tide clock is late"],
  ["/chat/ses_tides", "Medium", "Select model", "Effort"],
  ["/chat/ses_seeds", "Read only", "2 sub-agents finished", "Check the Latin names"],
  ["/chat/ses_swap", "2 / 2", "shelf.png"],
  ["/settings/models", "Select all", "OpenRouter", "Add models"],
  ["/settings/usage", "Last 14 days", "Time range"],
  ["/schedules", "Minute", "New schedule", "Time of day: 09:00"],
  ["/capabilities", "Remove device", "Machines", "Mara’s desk"],
  ["/imports", "Imported sessions", "Hidden sessions"],
];

for (const [address, shows, ...presses] of WAYS) {
  test(`accessible: ${[address, ...presses].join(" › ")}`, async ({ page }) => {
    await visit(page, address);
    for (const name of presses) {
      const controls = page.getByRole("button", { name }).or(page.getByRole("tab", { name }));
      await controls.or(page.getByRole("menuitem", { name })).click();
    }
    await expect(page.getByText(shows).last()).toBeVisible();
    await expectAccessible(page);
  });
}

test("accessible: a setup of the cloud computer", async ({ page, service }) => {
  const plan = service.plan.of("usr_leila");
  plan.setUp({ until: "installing" });
  await visit(page, "/plus", "Leila Haddad");
  await expect(page.getByText("Reserving your computer")).toBeVisible();
  await expectAccessible(page);
  plan.activate();
  await expect(page.getByText("Plus is on")).toBeVisible();
  await expectAccessible(page);
});

test("accessible: signing in", async ({ page }) => {
  await page.goto("/");
  await expect(page.getByText("Continue with Corvane")).toBeVisible();
  await expectAccessible(page);
});
