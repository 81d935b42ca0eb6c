import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test, vi } from "vitest";
import type { ImportCandidate } from "./candidates";
import { ImportsPage } from "./ImportsScreen";

// Picking and sending a file needs a whole phone or browser: journeys do that.
vi.mock("./usePackageImport", () => ({ usePackageImport: () => ({ pick: async () => {} }) }));

const candidate = (id: string, project: string, fields: Partial<ImportCandidate> = {}) => ({
  ...{ id, title: `Title ${id}`, project, source: "codex", updatedAt: "" },
  ...{ kind: "normal" as const, ...fields },
});

const found = [
  candidate("a", "tides"),
  candidate("b", "tides", { source: "cursor" }),
  candidate("c", "seeds", { kind: "temp" }),
  candidate("d", "seeds", { kind: "internal" }),
];

/** The checkbox whose name begins so. */
function box(name: string): HTMLElement {
  const all = [...document.querySelectorAll<HTMLElement>('[role="checkbox"]')];
  const one = all.find((each) =>
    (each.getAttribute("aria-label") ?? each.textContent)?.startsWith(name),
  );
  if (!one) throw new Error(`No checkbox ${name}`);
  return one;
}
const checked = (name: string) => box(name).getAttribute("aria-checked");

test("what is found on a computer is filtered and selected", async () => {
  const { host } = await renderWithService(<ImportsPage loadCandidates={async () => found} />);
  const text = () => host.textContent ?? "";
  const search = host.querySelector("input") as HTMLInputElement;
  expect(text()).toContain("All sources · 3");
  expect(text()).not.toContain("Title c");

  await press(byRole("button", "Hidden sessions2"));
  await press(box("Sessions in temporary folders"));
  await press(box("Title a"));
  await press(box("Title c"));
  expect([checked("Select all results"), checked("Select project tides")]).toEqual([
    "mixed",
    "mixed",
  ]);
  expect(checked("Select project seeds")).toBe("true");
  expect(text()).toContain("2 selected");
  await press(box("Sessions in temporary folders"));
  expect(text()).toContain("1 selected");

  await type(search, "frogs");
  expect(text()).toContain("0 selected");
  expect(text()).toContain("No matches");
  await press(byRole("button", "Clear filters"));
  await press(byRole("button", "Session source: All sources · 3"));
  await press(byRole("menuitem", "Cursor · 1"));
  expect(text()).toContain("Title b");
  expect(text()).not.toContain("Title a");
});

test("a used-up quota is told, and nothing can be imported until it is there again", async () => {
  const { host, service, settle } = await renderWithService(
    <ImportsPage loadCandidates={async () => found} />,
    { prepare: ({ service }) => Object.assign(service.imports, { dailyLimit: 0 }) },
  );
  const cannotImport = () =>
    byRole(
      "button",
      "Import from .cshare filePick a session package exported from Corvane.",
    ).getAttribute("aria-disabled") === "true";
  expect(host.textContent).toContain("You’ve used all 0 imports for today. Try again tomorrow.");
  expect(cannotImport()).toBe(true);
  await press(box("Title a"));
  expect(byRole("button", "Import").getAttribute("aria-disabled")).toBe("true");
  service.imports.dailyLimit = 20;
  await press(byRole("button", "Refresh sessions"));
  await settle();
  expect(cannotImport()).toBe(false);
});
