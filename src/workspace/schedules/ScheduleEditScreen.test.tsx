import { NavigationContext, NavigationRouteContext } from "@react-navigation/native";
import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { leaveAndReturn } from "@testing/showApp";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, test, vi } from "vitest";
import type { Schedule } from "@/core/contract/schedule";
import { ScheduleEditScreen } from "./ScheduleEditScreen";

silenceResizeObserver();

/** The sheet over the list of schedules, for a new one or for the one that is named. */
async function openSheet(scheduleId?: string) {
  const params = scheduleId ? { scheduleId } : undefined;
  const route = { key: "sheet", name: "ScheduleEdit", params } as const;
  const below = { key: "list", name: "Schedules" };
  const navigation = {
    dispatch: vi.fn(),
    getState: () => ({ key: "stack", routes: [below, route] }),
    addListener: () => () => {},
    isFocused: () => true,
  };
  const page = await renderWithService(
    <NavigationContext value={navigation as never}>
      <NavigationRouteContext value={route}>
        <ScheduleEditScreen route={route} />
      </NavigationRouteContext>
    </NavigationContext>,
    { scenario: "busy" },
  );
  return {
    ...page,
    /** What other devices change too. */
    schedules: page.service.schedules.of("usr_mara"),
    closed: () => navigation.dispatch.mock.calls.length,
    write: async (selector: string, text: string) => {
      for (const field of page.host.querySelectorAll<HTMLInputElement>(selector)) {
        await type(field, text);
      }
    },
    confirm: async (name: string) => {
      await press(byRole("button", name));
      await page.settle();
    },
  };
}

test("after a refusal the next press counts, and none as the sheet leaves", async () => {
  const { service, schedules, write, confirm, closed } = await openSheet();
  await write("[aria-label=Name], textarea", "Air the seed room");
  const made = () => schedules.all.filter(({ name }) => name === "Air the seed room").length;
  service.trouble.call({ operation: "schedule.UpsertSchedule", code: "FORBIDDEN" });
  await confirm("Create");
  expect([made(), closed()]).toEqual([0, 0]);
  await confirm("Create");
  await confirm("Create");
  expect([made(), closed()]).toEqual([1, 1]);
});

test("what another device has changed since the sheet was opened stays", async () => {
  const { schedules, write, confirm, closed } = await openSheet("sch_tides");
  const elsewhere: Partial<Schedule> = {
    enabled: false,
    cron: "15 7 * * *",
    timezone: "Asia/Tokyo",
    spec: { prompt: "Fetch them twice.", notify_on: ["completed"] },
  };
  schedules.put({ ...schedules.get("sch_tides"), name: "Tides", ...elsewhere });
  await write("[aria-label=Name]", "Tides of the week");
  await confirm("Save");
  expect(schedules.get("sch_tides")).toMatchObject({ name: "Tides of the week", ...elsewhere });
  expect(closed()).toBe(1);
});

test("whoever saves a draft agrees to it, also after only the second step had failed", async () => {
  const { service, schedules, write, confirm, closed } = await openSheet("sch_swap");
  await write("[aria-label=Name]", "Sign-ups");
  service.trouble.call({ operation: "schedule.ConfirmDraft", code: "FORBIDDEN" });
  await confirm("Create");
  const task = () => schedules.get("sch_swap");
  expect([closed(), task().name, task().status]).toEqual([0, "Sign-ups", "pending_confirm"]);
  // Another device may agree first.
  schedules.confirmDraft("sch_swap");
  await confirm("Create");
  expect([closed(), task().enabled]).toEqual([1, true]);
});

test("a paused schedule names no next run, whatever plan it is given", async () => {
  const { host, settle } = await openSheet("sch_frost");
  expect(host.textContent).toContain("Next runPaused");
  await press(byRole("radio", "Weekdays"));
  await settle();
  expect(host.textContent).toContain("Next runPaused");
});

test("the sheet of a single run names its date, also once that has passed", async () => {
  const { host, schedules, settle } = await openSheet("sch_once");
  schedules.put({ ...schedules.get("sch_once"), run_once_at: "2020-03-06T04:30:00Z" });
  await settle(leaveAndReturn);
  expect(host.textContent).toContain("Once · Mar 6, 2020 05:30");
  expect(host.textContent).toContain("Next run—");
});

test("at a return the sheet tells anew when the task runs, and keeps what is being edited", async () => {
  const { host, schedules, settle, write, confirm } = await openSheet("sch_tides");
  const textIn = (name: string) =>
    host.querySelector<HTMLInputElement>(`[aria-label="${name}"]`)?.value;
  const before = schedules.get("sch_tides");
  await write("[aria-label=Name]", "Tides of the week");
  schedules.put({ ...before, cron: "5 7 * * *", spec: { ...before.spec, prompt: "Twice." } });
  await settle(leaveAndReturn);
  expect(host.textContent).toMatch(/Next run.* 07:05/);
  expect([textIn("Name"), textIn("Instruction")]).toEqual(["Tides of the week", "Twice."]);

  schedules.remove("sch_tides");
  await settle(leaveAndReturn);
  expect(textIn("Name")).toBe("Tides of the week");
  await confirm("Save");
  expect(host.textContent).toContain("This schedule was deleted");
});

test("nothing is saved before it is known how the schedule stands, nor once it is gone", async () => {
  const { host, service, schedules, write, confirm, closed } = await openSheet("sch_tides");
  await write("[aria-label=Name]", "Tides of the week");
  service.trouble.call({ operation: "project.ListProjects", code: "FORBIDDEN" });
  await confirm("Save");
  expect(schedules.get("sch_tides").name).toBe("Fetch tomorrow’s tides");
  expect(host.querySelector<HTMLInputElement>("[aria-label=Name]")?.value).toBe(
    "Tides of the week",
  );

  schedules.remove("sch_tides");
  await confirm("Save");
  expect(host.textContent).toContain("This schedule was deleted");
  expect(schedules.all.some(({ name }) => name === "Tides of the week")).toBe(false);
  expect(closed()).toBe(0);
});
