import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { attach, filesOf, photo, table, tiles } from "./attach";
import { button, message } from "./controls";
import { expect, test } from "./journey";
import { storedData } from "./storedData";
import { visit } from "./visit";

async function openChat(page: Page) {
  await visit(page, "/sessions");
  await page.getByText("Why the tide clock is late").last().click();
}

const sessionOf = (service: LocalService) => service.sessions.get("usr_mara", "ses_tides");

test("a photo and a file go with a message, although one of them fails at first", async ({
  page,
  service,
}) => {
  await openChat(page);
  await message(page).fill("The dial shows this.");
  service.trouble.call({ operation: "storage.Put", hold: true });
  await attach(page, "Photo Library", photo);
  await expect(tiles(page)).toHaveText([/dial.png.*Uploading/]);
  await button(page, "Send").click();
  await expect(page.getByText("Wait for attachments to finish uploading")).toBeVisible();
  service.trouble.clear();
  await expect(tiles(page)).toHaveText([/Ready/]);

  service.trouble.call({ operation: "storage.Put", status: 500 });
  await attach(page, "Choose File", table);
  await expect(tiles(page)).toHaveText([/Ready/, /tides.csv.*Failed · tap to retry/]);
  await button(page, "Send").click();
  await expect(page.getByText("Retry or remove the attachments that didn’t upload")).toBeVisible();
  await button(page, "Retry tides.csv").click();
  await expect(tiles(page)).toHaveText([/Ready/, /Ready/]);

  await button(page, "Send").click();
  await expect(tiles(page)).toHaveCount(0);
  await expect(page.getByRole("button", { name: /tides.csv.*Download/ })).toBeVisible();
  expect(filesOf(service, "ses_tides", "The dial shows this.")).toEqual([
    ["dial.png", "image/png", photo.buffer],
    ["tides.csv", "application/octet-stream", table.buffer],
  ]);
});

test("files wait with the words that they go with, after Back and after a reload", async ({
  page,
  service,
}) => {
  await openChat(page);
  await message(page).fill("The dial shows this.");
  await attach(page, "Photo Library", photo);
  await expect(tiles(page)).toHaveText([/Ready/]);
  await page.goBack();
  await page.getByText("Why the tide clock is late").last().click();
  await expect(tiles(page)).toHaveText([/dial.png.*Ready/]);

  // The page goes before this one has been sent, and takes it along.
  service.trouble.call({ operation: "storage.Put", hold: true });
  await attach(page, "Choose File", table);
  await expect.poll(async () => (await storedData(page)).join()).toContain(table.name);
  await page.reload();
  await expect(tiles(page)).toHaveText([/dial.png.*Ready/, /tides.csv.*Failed/]);
  await button(page, "Remove tides.csv").click();
  await button(page, "Send").click();
  await expect(tiles(page)).toHaveCount(0);
  await expect
    .poll(() => filesOf(service, "ses_tides", "The dial shows this."))
    .toEqual([["dial.png", "image/png", photo.buffer]]);
});

test("what can't go says why, and a broken line is no reason to give up", async ({
  page,
  service,
}) => {
  await openChat(page);
  await attach(page, "Photo Library", { ...photo, buffer: Buffer.alloc(5 * 1024 * 1024 + 1) });
  await expect(page.getByText("“dial.png” wasn’t added: Images can be up to 5 MB")).toBeVisible();
  await attach(page, "Choose File", { ...table, buffer: Buffer.alloc(0) });
  await expect(tiles(page)).toHaveText([/The file is empty/]);
  await button(page, "Remove tides.csv").click();

  // A browser tries again by itself when a connection that it had kept open breaks.
  service.trouble.call({ operation: "storage.Put", cut: true, times: 20 });
  await attach(page, "Take Photo", photo);
  await expect(tiles(page)).toHaveText([/dial.png.*Failed · tap to retry/]);
  service.trouble.clear();
  await button(page, "Retry dial.png").click();
  await expect(tiles(page)).toHaveText([/Ready/]);
});

test("a queued message comes back with its attachments, and nothing is uploaded twice", async ({
  page,
  service,
}) => {
  // A turn that waits for an answer lasts as long as the journey needs.
  service.agent.send(sessionOf(service), { text: "Publish it." });
  await openChat(page);
  await attach(page, "Choose File", photo, table);
  await expect(tiles(page)).toHaveText([/Ready/, /Ready/]);
  await message(page).fill("Compare these.");
  await button(page, "Queue").click();
  await expect(tiles(page)).toHaveCount(0);

  await button(page, "Queued message").click();
  await page.getByRole("menuitem", { name: "Edit" }).click();
  await expect(message(page)).toHaveValue("Compare these.");
  await expect(tiles(page)).toHaveText([/dial.png.*Ready/, /tides.csv.*Ready/]);
  await button(page, "Remove dial.png").click();
  await message(page).fill("Only the table.");
  await button(page, "Queue").click();
  await expect(button(page, "Queued message")).toHaveCount(1);

  const uploads = service.attachments.ownedBy("usr_mara").filter(({ name }) => name === table.name);
  expect(uploads).toHaveLength(1);
  expect(sessionOf(service).queue).toMatchObject([
    { text: "Only the table.", attachments: [{ ref: uploads[0]?.ref, name: "tides.csv" }] },
  ]);
});

test("the new-session sheet stages ten files, and opens no picker for more", async ({ page }) => {
  await visit(page, "/new");
  const photos = Array.from({ length: 11 }, (_, n) => ({ ...photo, name: `dial-${n}.png` }));
  const chips = page.getByRole("button", { name: /^Remove dial/ });
  const limit = page.getByText("Up to 10 attachments per message");
  await attach(page, "Photo Library", ...photos);
  await expect(limit).toBeVisible();
  await expect(chips).toHaveCount(10);
  await expect(limit).toBeHidden({ timeout: 15_000 });

  await button(page, "Attach").click();
  await page.getByRole("menuitem", { name: "Files" }).click();
  await expect(limit).toBeVisible();
  await button(page, "Remove dial-9.png").click();
  await attach(page, "Files", table);
  await expect(chips).toHaveCount(9);
  await expect(button(page, "Remove tides.csv")).toBeInViewport();
});
