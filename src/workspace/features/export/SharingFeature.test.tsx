// @vitest-environment jsdom

import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test, vi } from "vitest";
import { SharingFeature } from "./SharingFeature";

const props = { go: vi.fn(), navigate: vi.fn(), setState: vi.fn(), state: "prj_seeds" };

test("a link whose reply is lost is told all the same, and made once", async () => {
  const page = await renderWithService(<SharingFeature {...props} />, { scenario: "busy" });
  const { host, service, advance } = page;
  service.trouble.call({ operation: "preview.CreateShare", afterEffect: true, cut: true });
  await press(byRole("button", "Create link"));
  await advance(2000);
  // The pattern is global, so its matches count the cards: one means that the share was neither
  // missed nor made twice.
  expect(host.textContent?.match(/Only me · :5173/g)).toHaveLength(1);
  // Copy is drawn only on a card whose link the page holds, so the link did arrive.
  expect(byRole("button", "Copy")).toBeDefined();
});

test("a new link doesn’t pass for the only one when the list had failed", async () => {
  const { host, settle } = await renderWithService(<SharingFeature {...props} />, {
    scenario: "busy",
    // Set up beforehand, so that the form is used while no list is held.
    prepare: ({ service }) =>
      service.trouble.call({ operation: "preview.ListShares", code: "FORBIDDEN" }),
  });
  expect(host.textContent).toContain("You don’t have permission to do this");
  await press(byRole("button", "Create link"));
  await settle();
  expect(host.textContent).toContain("Only me · :5173");
  // This share isn't the one just created, so the full list must have been loaded after the
  // creation.
  expect(host.textContent).toContain("Taken down");
});
