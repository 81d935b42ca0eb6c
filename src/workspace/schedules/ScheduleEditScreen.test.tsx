import { NavigationContext, NavigationRouteContext } from "@react-navigation/native";
import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, test, vi } from "vitest";
import { ScheduleEditScreen } from "./ScheduleEditScreen";

silenceResizeObserver();

test("after a refusal the next press counts, and none as the sheet leaves", async () => {
  const route = { key: "sheet", name: "ScheduleEdit", params: undefined } as const;
  const below = { key: "list", name: "Schedules" };
  const navigation = {
    dispatch: vi.fn(),
    getState: () => ({ key: "stack", routes: [below, route] }),
    addListener: () => () => {},
    isFocused: () => true,
  };
  const { service, settle, host } = await renderWithService(
    <NavigationContext value={navigation as never}>
      <NavigationRouteContext value={route}>
        <ScheduleEditScreen route={route} />
      </NavigationRouteContext>
    </NavigationContext>,
    { scenario: "busy" },
  );
  for (const field of host.querySelectorAll<HTMLInputElement>("[aria-label=Name], textarea")) {
    await type(field, "Air the seed room");
  }
  const create = async () => {
    await press(byRole("button", "Create"));
    await settle();
  };
  const made = () =>
    service.schedules.of("usr_mara").all.filter(({ name }) => name === "Air the seed room").length;
  service.trouble.call({ operation: "schedule.UpsertSchedule", code: "FORBIDDEN" });
  await create();
  expect([made(), navigation.dispatch.mock.calls.length]).toEqual([0, 0]);
  await create();
  await create();
  expect([made(), navigation.dispatch.mock.calls.length]).toEqual([1, 1]);
});
