import { expectAccessible } from "./accessible";
import { expect, test } from "./journey";
import { visit } from "./visit";

/** Its address, a text that it shows once it has loaded, and what is pressed at that address to get there. */
type Screen = [address: string, shows: string, ...presses: (string | RegExp)[]];

const SCREENS: readonly Screen[] = [
  ["/", "Used today"],
  ["/", "Recents", "Menu"],
  ["/sessions", "Publish the March newsletter"],
  ["/search", "Search"],
  ["/projects", "local only"],
  ["/project/prj_seeds", "jars.csv"],
  ["/new-project", "Start empty"],
  ["/new-project", "frost-warning", "From GitHub"],
  ["/new-project", "Choose from Photos", "Upload a folder"],
  ["/new", "No project"],
  ["/new", "Start empty", "No project"],
  ["/new", "Photo Library", "Attach"],
  ["/new", "Opus 5", "Select model"],
  ["/new", "Cloud default", "Permissions"],
  ["/chat/ses_tides", "Nothing is broken"],
  ["/chat/ses_fair", "Run this command?"],
  ["/chat/ses_newsletter", "Approve"],
  ["/chat/ses_seeds", "Are you still there?"],
  ["/chat/ses_swap", "Count the sign-ups"],
  ["/chat/ses_tides", "Rename", "Why the tide clock is late"],
  ["/chat/ses_cat", "Sub-sessions move too", /library cat$/, "Move to project"],
  ["/chat/ses_tides", "Opus 5", "Select model"],
  ["/chat/ses_tides", "Medium", "Select model", "Effort"],
  ["/chat/ses_tides", "Ask for approval", "Permissions"],
  ["/chat/ses_seeds", "Read only", "2 sub-agents finished", "Check the Latin names"],
  ["/chat/ses_seeds", "+    <main", "Changed 6 files", "site/index.html"],
  ["/chat/ses_seeds", "Jump to this turn", "Conversation map"],
  ["/chat/ses_tides", "Side chats are temporary", "Task summary", "Side chat"],
  ["/chat/ses_swap", "2 / 2", "shelf.png"],
  ["/notifications", "Publish the March newsletter"],
  ["/settings", "Sign out"],
  ["/settings/account", "Delete account"],
  ["/settings/general", "System permission"],
  ["/settings", "English", "Language"],
  ["/settings", "Iris Slate", "Color theme"],
  ["/settings", "Disconnect device", "Mara’s desk"],
  ["/settings/models", "Studio key"],
  ["/settings/models", "gemini-4-pro", "models in the picker"],
  ["/settings/models", "Gemini 4 Pro", "models in the picker", "Add models"],
  ["/settings/models", "Move on automatically", "Usage priority"],
  ["/settings/models", "Choose a provider", "Add API key"],
  ["/settings/models", "Model providers", "Add API key", "Choose a provider"],
  ["/settings/models", "Delete key", "OpenRouter"],
  ["/settings/models", "Select all", "OpenRouter", "Add models"],
  ["/settings/models", "Continue with ChatGPT", "Add subscription"],
  ["/settings/models", "Current session", "Claude"],
  ["/settings/plus", "Plenty left"],
  ["/settings/computer", "Reported"],
  ["/settings/computer", "out / month", "Plan tier"],
  ["/settings/usage", "ChatGPT subscription"],
  ["/settings/usage", "Last 14 days", "Time range"],
  ["/", "How is my Plus plan doing?", "Assistant"],
  ["/", "Where are my invoices?", "Assistant", "History"],
  ["/connectors", "Seed Exchange"],
  ["/connectors", "Org policy", "GitHub"],
  ["/connectors", "Authorization expired", "Gmail"],
  ["/integrations", "Label printer"],
  ["/computer", "Egress IP"],
  ["/schedules", "Look for dead links"],
  ["/schedules", "Delete schedule", "Fetch tomorrow’s tides"],
  ["/schedules", "Minute", "New schedule", "Time of day: 09:00"],
  ["/sync", "local only"],
  ["/sync", "Apply & resume sync", "3 conflicts in seed-library"],
  ["/capabilities", "Rediscover projects"],
  ["/capabilities", "Remove device", "Machines", "Mara’s desk"],
  ["/capabilities", "Environment variable names", "Machine policy"],
  ["/capabilities", "View execution log", "Runtime selection"],
  ["/capabilities", "Load more", "Execution log"],
  ["/capabilities", "Open sessions", "Sensitive paths"],
  ["/imports", "No sessions to import here"],
  ["/imports", "Imported sessions", "Hidden sessions"],
  ["/project/prj_seeds", "Open preview", "Ports & file preview"],
  ["/project/prj_seeds", "Taken down", "My shares"],
  ["/project/prj_seeds", "Confirm export", "Export project"],
  ["/capabilities", "Choose a project", "Project export"],
  ["/capabilities", "Scan selected device", "Rediscover projects"],
  ["/design-system", "hn-pi"],
];

for (const [address, shows, ...presses] of SCREENS) {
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
