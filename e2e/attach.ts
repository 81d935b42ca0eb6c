import { readFileSync } from "node:fs";
import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";

export const photo = {
  name: "dial.png",
  mimeType: "image/png",
  buffer: readFileSync("assets/icon.png"),
};
export const table = {
  name: "tides.csv",
  mimeType: "text/csv",
  buffer: Buffer.from("high,06:12\n"),
};

export const tiles = (page: Page) =>
  page.getByRole("list", { name: "Attachments" }).getByRole("listitem");

export async function attach(page: Page, source: string, ...files: (typeof table)[]) {
  await page.getByRole("button", { name: "Attach", exact: true }).click();
  const chooser = page.waitForEvent("filechooser");
  await page.getByRole("menuitem", { name: source }).click();
  await (await chooser).setFiles(files);
}

/** The files of the message with this text, as the service holds them. */
export function filesOf(service: LocalService, sessionId: string, text: string) {
  const { log } = service.sessions.get("usr_mara", sessionId);
  const seq = log.after(0).find(({ payload }) => payload.text === text)?.seq ?? 0;
  return log.attachmentsOf(seq).map((reference) => {
    const file = service.attachments.find("usr_mara", (reference as { ref: string }).ref);
    return [file?.name, file?.content_type, file?.bytes];
  });
}
