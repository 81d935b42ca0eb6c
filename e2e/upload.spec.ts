/*
 * Sends real files through the picker and follows them until they are a project, fail, or are
 * called off. `upload` goes from the list of projects to `pick`, which writes the files to disk
 * and hands over their paths. `projectsOf` then tells from the service's records how many projects
 * an attempt has left behind. Held calls to `storage` or `upload` stop the sheet at one stage;
 * clearing the trouble lets it go on, so a hold is set before the upload begins or reaches that
 * stage.
 */
import { randomBytes } from "node:crypto";
import { writeFileSync } from "node:fs";
import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { button, pressUntil } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const file = (name: string, buffer: Buffer) => ({ name, buffer });
/**
 * Five bytes, counted again below where the page says "5 B · 1 file".
 */
const notes = file("frogs.txt", Buffer.from("many\n"));

/** Presses what opens the picker, and picks there. */
async function pick(page: Page, name: string, ...files: (typeof notes)[]) {
  // Listens before the press, or a picker that opens at once would be missed.
  const chooser = page.waitForEvent("filechooser");
  await button(page, name).click();
  // The poll can't look into a promise, so its outcome is noted here. `opened` is passed to the
  // page anew at each look and comes straight back; the call to the page is what counts.
  let opened = false;
  void chooser.then(() => {
    opened = true;
  });
  // After five seconds a browser forgets a press, and shows no picker for it. To this one each look at
  // the page is another press.
  await expect.poll(() => page.evaluate((isOpen) => isOpen, opened)).toBe(true);
  // From the disk, since the way of their bytes through Playwright is a slow one.
  const paths = files.map((each) => test.info().outputPath(each.name));
  // `paths` has the order of `files`, so the index joins the bytes to their place.
  for (const [index, { buffer }] of files.entries()) writeFileSync(paths[index] ?? "", buffer);
  await (await chooser).setFiles(paths);
}

/** From the list of projects. The picker opens by itself. */
async function upload(page: Page, ...files: (typeof notes)[]) {
  await button(page, "New project").click();
  await pick(page, "Upload a folder from Files", ...files);
}

/**
 * A deleted project stays in the service's list with its state changed, and would be counted
 * without the filter.
 */
const projectsOf = (service: LocalService) =>
  service.projects.ownedBy("usr_mara").filter(({ state }) => state !== "deleted");

test("documents become a project, whose page opens from the upload", async ({ page, service }) => {
  // 17 MB are more than one part holds. With the second part held, progress stops after the first,
  // at "16 MB / 17 MB". The bytes are random, so parts that were swapped or repeated wouldn't
  // compare equal at the end.
  const film = file("pond.mp4", randomBytes(17 * 1024 * 1024));
  // So many bytes take their time on a busy machine.
  test.slow();
  const arrived = { timeout: 60_000 };
  await visit(page, "/projects");
  service.trouble.call({ operation: "storage.Part2", hold: true });
  // A file without bytes has nothing to send, but must still be there in the project.
  const empty = file("__init__.py", Buffer.alloc(0));
  // Four files are picked and three arrive: `server.key` is left out as a private key, and the
  // page says so.
  await upload(page, film, notes, empty, file("server.key", Buffer.from("secret")));
  await expect(page.getByText("16 MB / 17 MB")).toBeVisible(arrived);
  await expect(page.getByText("Skipped 1 sensitive file for safety: private keys")).toBeVisible();
  // Lets the held part through. The next hold, on `upload.Get`, keeps the page at its importing
  // stage long enough to be looked at.
  service.trouble.clear();
  service.trouble.call({ operation: "upload.Get", hold: true });
  const importing = page.getByText("Checking and importing on the cloud computer…");
  await expect(importing).toBeVisible(arrived);
  // Once the import has begun, the sheet no longer offers to cancel.
  await expect(button(page, "Cancel upload")).toBeHidden();
  service.trouble.clear();
  await expect(page.getByRole("heading", { name: "Uploaded" })).toBeVisible(arrived);
  for (const text of ["3 files", "checksums match", "ready"]) {
    await expect(page.getByText(text, { exact: true }).last()).toBeVisible();
  }
  await expect(page.getByText(/^Skipped 1/)).toBeVisible();

  const made = projectsOf(service).at(-1);
  const name = made?.name ?? "";
  // Reads the files of the project itself, to compare what was imported byte for byte rather than
  // trust the words of the page.
  const { files } = service.projects.get("usr_mara", made?.project_id ?? "");
  for (const { name: path, buffer } of [film, notes, empty]) {
    // The path goes along as the message, so a failure names its file.
    expect(files.read(`${name}/${path}`).equals(buffer), path).toBe(true);
  }
  expect(files.list(name)).toHaveLength(3);

  await button(page, "Set up environment").click();
  await expect(page.getByText(`Import ${name}`)).toBeVisible();
  await expect(page.getByText(name, { exact: true }).last()).toBeVisible();
  // One step back leads to the list of projects, not to the finished upload.
  await page.goBack();
  await expect(page).toHaveURL(/\/projects$/);
  await expect(page.getByRole("button", { name })).toBeVisible();
});

test("what goes wrong is told, and leaves one project or none", async ({ page, service }) => {
  // The account has projects already, so `made` counts from here. It falls again when a project is
  // deleted.
  const before = projectsOf(service).length;
  const made = () => projectsOf(service).length - before;
  await visit(page, "/projects");

  service.trouble.call({ operation: "storage.Part1", status: 503 });
  await upload(page, notes);
  await expect(page.getByText(/^Part 1 failed to upload \(HTTP 503\)/)).toBeVisible();
  // A browser tries again by itself when a connection that it had kept open breaks.
  service.trouble.call({ operation: "storage.Part1", cut: true, times: 20 });
  await button(page, "Retry").click();
  await expect(page.getByText(/^The network connection was lost/)).toBeVisible();
  service.trouble.clear();
  // The third attempt succeeds after a refusal and a lost connection. The count of one shows that
  // retrying goes on with the same project instead of making another.
  await button(page, "Retry").click();
  await expect(button(page, "Set up environment")).toBeVisible();
  expect(made()).toBe(1);
  await button(page, "Close").click();

  service.trouble.call({ operation: "storage.Part1", hold: true });
  await upload(page, notes);
  await button(page, "Cancel upload").click();
  await pressUntil(
    page.getByRole("alertdialog").getByRole("button", { name: "Cancel upload" }),
    page.getByText("Upload canceled. Nothing was imported."),
  );
  // Polled, since the project of the canceled upload goes a moment after the words appear. What
  // remains is the one made before.
  await expect.poll(made).toBe(1);
  service.trouble.clear();
  // With a limit of one byte, the five bytes of `notes` are too many.
  service.uploads.mostBytes = 1;
  await pick(page, "Start again", notes);
  await expect(page.getByText("over the limit")).toBeVisible();
  await expect(page.getByText("Largest folders", { exact: true })).toBeVisible();
  await expect(page.getByText("5 B · 1 file")).toBeVisible();
  await button(page, "Close").last().click();

  service.trouble.call({ operation: "storage.Part1", hold: true });
  await upload(page, notes);
  await expect(button(page, "Cancel upload")).toBeVisible();
  // Three: the project that succeeded, the one that the upload over the limit has left, and the
  // one of this upload. Canceling takes back only the last, which gives two.
  await expect.poll(made).toBe(3);
  await button(page, "Close").click();
  await page.getByRole("alertdialog").getByRole("button", { name: "Cancel upload" }).click();
  await expect.poll(made).toBe(2);
  service.trouble.clear();

  // What has arrived is imported, whether or not somebody looks on, unless the service refuses it.
  service.trouble.call({ operation: "upload.Commit", hold: true, code: "CONFLICT" });
  await upload(page, notes);
  await expect(page.getByText("Checking and importing on the cloud computer…")).toBeVisible();
  // While the import runs, closing asks nothing and only puts the sheet away.
  await button(page, "Close").click();
  await expect(page.getByRole("heading", { name: "Uploading" })).toBeHidden();
  // The import is held and its project still counts, which makes three. Once the refusal gets
  // through, the page tells of it without the sheet, and the count returns to two.
  expect(made()).toBe(3);
  await expect.poll(() => service.trouble.holding).toBe(1);
  service.trouble.clear();
  await expect(page.getByText(/^“frogs” couldn’t be imported: /)).toBeVisible();
  await expect.poll(made).toBe(2);
});

test("while files are being sent their sheet closes only once that was confirmed", async ({
  page,
  service,
}) => {
  const before = projectsOf(service).length;
  const made = () => projectsOf(service).length - before;
  await visit(page, "/projects");
  service.trouble.call({ operation: "storage.Part1", hold: true });
  await upload(page, notes);
  const sheet = page.getByRole("dialog", { name: "Upload files" });
  await expect(button(page, "Cancel upload")).toBeVisible();
  await expect.poll(made).toBe(1);
  // Where the sheet rests. The drag starts from here, and after each refused closing the sheet
  // must be back at this place.
  const place = await sheet.boundingBox();

  const question = page.getByRole("alertdialog", { name: "Cancel upload?" });
  // Takes hold 20 pixels beneath the sheet's upper edge and pulls down to 900. The steps between
  // make it a movement rather than a leap.
  const drag = async () => {
    await page.mouse.move(200, (place?.y ?? 0) + 20);
    await page.mouse.down();
    await page.mouse.move(200, 900, { steps: 5 });
    await page.mouse.up();
  };
  const ways = {
    Close: () => button(page, "Close").click(),
    Escape: () => page.keyboard.press("Escape"),
    Back: () => page.goBack(),
    "a press beside it": () => page.mouse.click(200, 20),
    "a drag": drag,
  };
  // The five ways run on the same upload, one after another, so each one also shows that the ways
  // before it have left the sheet working.
  for (const [name, close] of Object.entries(ways)) {
    await test.step(name, async () => {
      await close();
      await question.getByRole("button", { name: "Keep uploading" }).click();
      await expect(question).toBeHidden();
      // Polled, because after a drag the sheet may still be on its way back.
      await expect.poll(() => sheet.boundingBox()).toEqual(place);
    });
  }
  expect(made()).toBe(1);

  // The same way back as above, this time confirmed: the sheet goes, and the project with it.
  await page.goBack();
  await question.getByRole("button", { name: "Cancel upload" }).click();
  await expect(sheet).toBeHidden();
  await expect.poll(made).toBe(0);

  // The answer comes too late: the files have arrived meanwhile.
  service.trouble.call({ operation: "storage.Part1", hold: true });
  await upload(page, notes);
  await expect(button(page, "Cancel upload")).toBeVisible();
  await button(page, "Close").click();
  // The question must be open before the hold is lifted, so that the upload ends behind it.
  await expect(question).toBeVisible();
  service.trouble.clear();
  await expect(page.getByText("Uploaded", { exact: true })).toBeVisible();
  // By now there is nothing left to cancel. The press must neither delete the finished project nor
  // close the sheet, which shows the result instead.
  await question.getByRole("button", { name: "Cancel upload" }).click();
  await expect(button(page, "Set up environment")).toBeVisible();
  await button(page, "Close").click();
  await expect(sheet).toBeHidden();
  expect(made()).toBe(1);
});

test("a sign-out takes the sheet of an upload along without a question", async ({
  page,
  service,
}) => {
  // So short that each token is renewed before it is used again.
  Object.assign(service.gateway.lifetimes, { gateway: 30, service: 60 });
  await visit(page, "/projects");
  // A part whose connection was lost goes again, to an address that the service is asked for anew.
  service.trouble.call({ operation: "storage.Part1", hold: true, cut: true });
  await upload(page, notes);
  await expect.poll(() => service.trouble.holding).toBe(1);
  await expect(button(page, "Cancel upload")).toBeVisible();
  // The sign-in is rejected while the part is still held. When the connection is then cut and the
  // page asks for a new address, it already meets the rejection.
  service.gateway.rejectAll();
  service.trouble.release();
  await expect(button(page, "Continue with Corvane")).toBeVisible();
  // Neither the sheet nor the question about canceling may remain over the welcome page.
  await expect(page.getByRole("alertdialog").or(page.getByRole("dialog"))).toHaveCount(0);
});
