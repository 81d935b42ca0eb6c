/*
 * Drives a drawer through its store actions and reads it back with `selectDrawer`, once for the
 * tab limit and once for the way out of the maximized state.
 */
import { expect, test } from "vitest";
import { createDrawerStore, selectDrawer } from "./drawerStore";

test("at the limit the tab opened first makes room beside the active one", () => {
  const store = createDrawerStore();
  const { openTab, setActiveTab } = store.getState();
  const drawer = () => selectDrawer("s")(store.getState());
  for (const type of ["files", "diff", "web"]) openTab("s", { type }, { maxTabs: 3 });
  setActiveTab("s", "diff");
  // "files" was opened first and isn't active, so it goes. "plan" then lands right after "diff",
  // ahead of "web".
  openTab("s", { type: "plan" }, { maxTabs: 3 });
  expect(drawer()).toMatchObject({ open: true, activeTabId: "plan" });
  expect(drawer().tabs.map(({ id }) => id)).toEqual(["diff", "plan", "web"]);

  const before = drawer();
  openTab("s", { type: "plan" });
  expect(drawer()).toBe(before);
});

test("closing the last tab closes a maximized drawer and gives it its width back", () => {
  const store = createDrawerStore();
  const { openTab, closeTab, setWidth, setMaximized } = store.getState();
  openTab("s", { type: "files" });
  openTab("s", { type: "diff" });
  setWidth("s", 400);
  setMaximized("s", true);
  // Changes the current width only; the 400 noted on maximizing stays the width to return to.
  setWidth("s", 1200);
  closeTab("s", "diff");
  expect(selectDrawer("s")(store.getState())).toMatchObject({
    open: true,
    activeTabId: "files",
    width: 1200,
  });
  closeTab("s", "files");
  // `toEqual` passes over keys that hold undefined, as `activeTabId` and `restoreWidth` do by now.
  expect(selectDrawer("s")(store.getState())).toEqual({
    open: false,
    tabs: [],
    maximized: false,
    width: 400,
  });
});
