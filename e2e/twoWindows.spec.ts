import { button, message, write } from "./controls";
import { expect, test } from "./journey";
import { storedData } from "./storedData";
import { visit } from "./visit";

test("two windows of one browser leave each other's words alone, and end together at a sign-out", async ({
  page: first,
  context,
}) => {
  const stored = async () => (await storedData(first)).join("\n");
  await visit(first, "/chat/ses_tides");
  await message(first).fill("Sent from the first");
  await expect.poll(stored).toContain("Sent from the first");
  const second = await context.newPage();
  await second.goto("/chat/ses_seeds");
  await expect(message(second)).toBeVisible();

  await write(first, "Sent from the first");
  await message(first).fill("Begun in the first");
  await expect.poll(stored).toContain("Begun in the first");
  await message(second).fill("Begun in the second");
  await expect.poll(stored).toContain("Begun in the second");
  await first.reload();
  await expect(message(first)).toHaveValue("Begun in the first");

  // A message that doesn't get through stays where it failed, whatever is sent elsewhere.
  await first.route("**/v1/sessions/*/messages", (route) => route.abort());
  await write(first, "Lost on its way");
  await expect(first.getByText(/^Couldn’t send/)).toBeVisible();
  await second.goto("/chat/ses_tides");
  await write(second, "Sent from the second");
  await expect(first.getByText("Sent from the second")).toBeVisible();
  await first.reload();
  await expect(first.getByText("Lost on its way")).toBeVisible();

  await first.goto("/settings");
  await button(first, "Sign out").click();
  const welcome = "Continue with Corvane";
  await expect(button(first, welcome)).toBeVisible();
  await expect(button(second, welcome)).toBeVisible({ timeout: 1000 });
});
