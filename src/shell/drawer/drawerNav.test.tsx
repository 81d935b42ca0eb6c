import { expect, onTestFinished, test, vi } from "vitest";
import { layerRegistry } from "@/design";
import { type DrawerRoute, drawerNav } from "./drawerNav";

test.each<[DrawerRoute, string[], boolean]>([
  ["Schedules", ["Home", "Schedules", "Chat"], true],
  ["Schedules", ["Home", "Assistant", "Schedules", "Chat"], true],
  ["Schedules", ["Home", "Schedules", "ScheduleEdit", "Chat"], false],
  ["Assistant", ["Home", "Assistant", "Chat"], false],
])("the menu's %s over %j goes back to the one that is open: %s", (name, open, pop) => {
  for (const sheet of ["ScheduleEdit", "Assistant"]) {
    layerRegistry.notePresentation(sheet, "formSheet");
    onTestFinished(() => layerRegistry.notePresentation(sheet, undefined));
  }
  const navigate = vi.fn();
  const getState = () => ({ routes: open.map((each) => ({ key: each, name: each })) });
  drawerNav({ navigate, getState } as never, (next) => next()).open(name);
  expect(navigate).toHaveBeenCalledWith(name, undefined, { pop });
});
