/*
 * Opens two pages in one browser context, which share storage as two windows do, and checks what
 * passes between them. A draft or a ready file is common to windows on the same chat, whereas a
 * failed message, a task being sent and a file being uploaded belong to the window they began in.
 * Calls are held so that the state between start and end stands still while both windows are
 * looked at. `storedData` tells when a draft has been written, which must come before a reload or
 * a second window.
 */
import type { Page } from "@playwright/test";
import { attach, filesOf, photo, table, tiles } from "./attach";
import { acceptRisks, button, message, write } from "./controls";
import { expect, test } from "./journey";
import { storedData } from "./storedData";
import { visit } from "./visit";

test("two windows of one browser leave each other's words alone, and end together at a sign-out", async ({
  page: first,
  context,
}) => {
  // Joined into one text, so a draft is found wherever it is kept. Read in the first window, this
  // also finds the second's drafts, so far as they lie in storage common to both.
  const stored = async () => (await storedData(first)).join("\n");
  await visit(first, "/chat/ses_tides");
  await message(first).fill("Sent from the first");
  await expect.poll(stored).toContain("Sent from the first");
  const second = await context.newPage();
  await second.goto("/chat/ses_seeds");
  await expect(message(second)).toBeVisible();

  // Sending the stored text and then beginning another one shows whether the sent draft gives way
  // to the new one.
  await write(first, "Sent from the first");
  await message(first).fill("Begun in the first");
  await expect.poll(stored).toContain("Begun in the first");
  await message(second).fill("Begun in the second");
  await expect.poll(stored).toContain("Begun in the second");
  // The second window has stored its draft later than the first. The reload shows that this didn't
  // overwrite the earlier one.
  await first.reload();
  await expect(message(first)).toHaveValue("Begun in the first");

  // A message that doesn't get through stays where it failed, whatever is sent elsewhere.
  await first.route("**/v1/sessions/*/messages", (route) => route.abort());
  // The route was set on the first page alone, so the second can still send to the same session.
  await write(first, "Lost on its way");
  await expect(first.getByText(/^Couldn’t send/)).toBeVisible();
  // Now both windows show the same chat, and the draft is a common one: it appears in the second,
  // and leaves the first when the second sends it.
  await second.goto("/chat/ses_tides");
  await message(first).fill("Written in the first");
  await expect(message(second)).toHaveValue("Written in the first");
  await write(second, "Sent from the second");
  await expect(message(first)).toHaveValue("");
  await expect(first.getByText("Sent from the second")).toBeVisible();
  await first.reload();
  await expect(first.getByText("Lost on its way")).toBeVisible();

  // Signing out in one window has to bring the other to the welcome as well, without a press
  // there.
  await first.goto("/settings");
  await button(first, "Sign out").click();
  const welcome = "Continue with Corvane";
  await expect(button(first, welcome)).toBeVisible();
  await expect(button(second, welcome)).toBeVisible();
});

test("a first message on its way is a draft in no other window, but again in its own after a reload", async ({
  page: first,
  context,
  service,
}) => {
  const task = (page: Page) => page.getByRole("textbox", { name: "What should we work on?" });
  await visit(first, "/new");
  await task(first).fill("Count the birds");
  await button(first, "Start").click();
  // Set before the risks are accepted, so that the first message is caught on its way.
  service.trouble.call({ operation: "session.SendMessage", hold: true });
  await acceptRisks(first);
  await expect.poll(() => service.trouble.holding).toBe(1);

  const second = await context.newPage();
  await second.goto("/");
  await button(second, "Ask or start a task…").click();
  await expect(task(second)).toBeFocused();
  // The task is still being sent by the first window. Offered here as a draft, it could be sent
  // twice.
  await expect(task(second)).toHaveValue("");
  await task(second).fill("Paint the shed");
  // The reload ends the page that was sending, and the text comes back as a draft. The second
  // window has stored another task meanwhile, and the reloads check that neither took the other's.
  await first.reload();
  await expect(task(first)).toHaveValue(/Count the birds/);
  await second.reload();
  await expect(task(second)).toHaveValue(/Paint the shed/);
});

test("a file that goes with a message leaves the other windows too, and one on its way stays in its own", async ({
  page: first,
  context,
  service,
}) => {
  await visit(first, "/chat/ses_tides");
  const second = await context.newPage();
  await second.goto("/chat/ses_tides");
  await expect(message(second)).toBeVisible();
  // Twice, once for each window's upload, so that both stand still together.
  service.trouble.call({ operation: "storage.Put", hold: true, times: 2 });
  await attach(first, "Photo Library", photo);
  await attach(second, "Choose File", table);
  await expect.poll(() => service.trouble.holding).toBe(2);
  // A list is matched in full, so this also says that there is just one tile: the other window's
  // file doesn't show while it is on its way.
  await expect(tiles(first)).toHaveText([/dial.png.*Uploading/]);
  await expect(tiles(second)).toHaveText([/tides.csv.*Uploading/]);
  service.trouble.release();
  // Once they have arrived, both files belong to the common draft and show in both windows.
  for (const page of [first, second]) await expect(tiles(page)).toHaveText([/Ready/, /Ready/]);
  // Removing works across windows too: the first window had attached only the photo, and is left
  // with it.
  await button(second, "Remove tides.csv").click();
  await expect(tiles(first)).toHaveText([/dial.png.*Ready/]);

  service.trouble.call({ operation: "storage.Put", hold: true });
  await attach(second, "Choose File", table);
  await expect(tiles(second)).toHaveText([/dial.png.*Ready/, /tides.csv.*Uploading/]);
  await write(first, "The dial shows this.");
  // The sent photo leaves the second window, while the table that is still being uploaded there
  // stays.
  await expect(tiles(second)).toHaveText([/tides.csv.*Uploading/]);
  // Read from the service's side, to see that the message took the photo along but not the
  // unfinished table.
  const sent = (text: string) => filesOf(service, "ses_tides", text).map(([name]) => name);
  await expect.poll(() => sent("The dial shows this.")).toEqual([photo.name]);
  // A window that opens meanwhile uploads it, too. Whichever is first is first for both.
  await first.reload();
  for (const page of [first, second]) await expect(tiles(page)).toHaveText([/tides.csv.*Ready/]);
  await write(second, "And the table this.");
  await expect(tiles(first)).toHaveCount(0);
  await expect.poll(() => sent("And the table this.")).toEqual([table.name]);

  for (const page of [first, second]) {
    await page.reload();
    await expect(message(page)).toBeVisible();
    await expect(page.getByText("And the table this.")).toBeVisible();
    // Looked at only after the chat and its last message show, since a page that hasn't loaded has
    // no tiles either.
    await expect(tiles(page)).toHaveCount(0);
  }
});
