/*
 * Checks the sync page against the service's own records, in both directions. The first test
 * changes settings on the page and reads the state that `service.sync.of` gives, then has calls
 * refused and expects the page to go back. The second puts conflicts into that state, tells the
 * open page of them and resolves them there. A refusal is arranged just before the press that
 * should run into it.
 */
import { button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const MARA = "usr_mara";

test("the sync mode, an override and a pause reach the service, and a failure takes them back", async ({
  page,
  service,
}) => {
  await visit(page, "/sync");
  const sync = service.sync.of(MARA);
  const segment = (name: string) => page.getByRole("radio", { name, exact: true });
  await segment("Custom").click();
  await expect.poll(() => sync.mode).toBe("custom");
  await page.getByRole("button", { name: /^Per-project settings/ }).click();
  await page.getByRole("button", { name: /^bench-map/ }).click();
  await expect(page.locator("[role=menuitem][aria-current=true]")).toHaveText("Follow default");
  await page.getByRole("menuitem", { name: "Manual" }).click();
  await expect(page.getByRole("button", { name: /^bench-map.*Manual/ })).toBeVisible();
  // The page calls the project bench-map; the service files its override under the id
  // `prj_benches`.
  expect(sync.overrides).toContainEqual({
    ...{ scope: "project", scope_id: "prj_benches" },
    mode: "manual",
  });

  // The refused change to Manual must return the choice to Custom, the last mode that the service
  // took.
  service.trouble.call({ operation: "sync.PutSyncSettings", code: "FORBIDDEN" });
  await segment("Manual").click();
  await expect(segment("Custom")).toBeChecked();

  const pause = page.getByRole("switch", { name: "Pause sync" });
  // One call is passed over before the refusal, so the pause fails part of the way and what it had
  // begun must not leave the switch on.
  service.trouble.call({ operation: "sync.UpdateSyncFolder", skip: 1, code: "FORBIDDEN" });
  await pause.click();
  await expect(pause).toBeEnabled();
  await expect(pause).not.toBeChecked();
  await pause.click();
  await expect(page.getByText("Sync paused")).toBeVisible();
  await expect(pause).toBeChecked();
  // A function, since the reasons are read once while paused and again after resuming.
  const states = () => sync.folders.map(({ pause_reason }) => pause_reason);
  // A pause by the user must not overwrite the reason of folders that a conflict had stopped
  // already: two of them keep it.
  expect(states().filter((reason) => reason === "conflict")).toHaveLength(2);
  await pause.click();
  await expect(page.getByText("Sync resumed")).toBeVisible();
  // Holds when no folder has the reason `user` left; folders stopped for another reason may stay
  // so.
  expect(states()).toEqual(expect.not.arrayContaining(["user"]));
});

test("a conflict shows while the page is open, is resolved file by file, and its project syncs again", async ({
  page,
  service,
}) => {
  await visit(page, "/sync");
  // Waits for the loaded page, so that the conflicts reach one that is already open.
  await expect(page.getByText("local only").first()).toBeVisible();
  // The conflict is recorded before the user is told. The event has an empty body, so what the
  // page shows of the conflict has to be fetched from the service.
  const raise = (id: string) => {
    const path = `plans/${id}.md`;
    const fields = { project_id: "prj_reading_room", sync_folder_id: "fld_reading_room_desk" };
    service.sync.of(MARA).raise({ conflict_id: id, path, ...fields });
    service.hub.tellUser(MARA, "sync.conflict", {});
  };
  raise("shelves");
  raise("lamps");
  await page.getByText("2 conflicts in reading-room").click();
  const apply = button(page, "Apply & resume sync");
  const files = (name: string) => page.getByRole("radiogroup", { name: `plans/${name}.md` });
  await files("shelves")
    .first()
    .getByRole("radio", { name: /^Mara’s desk/ })
    .click();
  // One of two files is decided, which isn't enough to apply.
  await expect(apply).toBeDisabled();
  await files("lamps").last().getByRole("radio", { name: "Both" }).click();
  await apply.click();
  await expect(page.getByText(/^Choices saved/)).toBeVisible();
  await expect(page.getByText("Sync & devices")).toBeVisible();
  await expect(page.getByText(/conflicts in reading-room/)).toHaveCount(0);
  const name = page.getByText("reading-room", { exact: true }).filter({ visible: true });
  // Goes two elements up from the name, to what also holds the project's state.
  await expect(name.locator("xpath=../..")).toContainText("synced");
});
