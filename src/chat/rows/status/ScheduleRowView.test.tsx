import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test, vi } from "vitest";
import { ScheduleRowView } from "./ScheduleRowView";

test.each([
  ["has come", undefined, "Schedule created"],
  ["has failed", "INTERNAL", "Not nowCreate"],
])(
  "nobody decides on a schedule until the list, which may have it running, %s",
  async (_, code, shown) => {
    const draft = { task_id: "tsk_backup", name: "Back up", cron: "0 9 * * 1" };
    const row = { key: "k", kind: "schedule", turnId: "1", draft, revision: 1 } as const;
    const { service, host, settle } = await renderWithService(<ScheduleRowView row={row} />, {
      scenario: "busy",
      prepare: ({ service: { trouble, schedules } }) => {
        const [running] = schedules.of("usr_mara").all;
        Object.assign(draft, running);
        trouble.call({ operation: "schedule.ListSchedules", hold: true, code, times: 9 });
      },
    });
    for (const name of ["Not now", "Create"]) {
      expect(byRole("button", name).getAttribute("aria-disabled")).toBe("true");
    }
    await settle(() => service.trouble.clear());
    expect(host.textContent).toContain(shown);
    if (code) expect(byRole("button", "Not now").getAttribute("aria-disabled")).not.toBe("true");
  },
);

test("the card asks about the schedule as it stands by now", async () => {
  const draft = { task_id: "sch_swap", project_id: "prj_garden", cron: "0 9 * * 1" };
  const lastUpdate = { task_id: "sch_swap", project_id: "prj_seeds" };
  const row = { key: "k", kind: "schedule", turnId: "1", draft, lastUpdate, revision: 1 } as const;
  const { host, settle } = await renderWithService(<ScheduleRowView row={row} />, {
    scenario: "busy",
    prepare: ({ service }) => {
      const schedules = service.schedules.of("usr_mara");
      const once = { cron: undefined, run_once_at: "2027-01-04T09:00:00Z", timezone: "Asia/Tokyo" };
      schedules.put({ ...schedules.get("sch_swap"), ...once });
    },
  });
  await settle();
  expect(host.textContent).toContain("1/4, 18:00 GMT+9 · seed-library");
});

test("a schedule is created once its instruction has shown", async () => {
  const draft = { task_id: "sch_swap", name: "Remind them" };
  const row = { key: "k", kind: "schedule", turnId: "1", draft, revision: 1 } as const;
  const { service, host, settle } = await renderWithService(<ScheduleRowView row={row} />, {
    scenario: "busy",
    prepare: ({ service: { trouble } }) =>
      trouble.call({ operation: "schedule.ListSchedules", code: "INTERNAL" }),
  });
  await settle();
  const task = () =>
    service.schedules.of("usr_mara").all.find(({ task_id }) => task_id === "sch_swap");
  const create = async () => {
    await press(byRole("button", "Create"));
    await settle();
  };
  const takesPresses = () => {
    const card = host.querySelector("[role=group]")?.parentElement;
    return card && getComputedStyle(card).pointerEvents !== "none";
  };
  await vi.waitFor(async () => {
    await settle();
    expect(takesPresses()).toBe(true);
  }, 5000);
  await create();
  expect(task()?.status).toBe("pending_confirm");
  expect(host.textContent).toContain(task()?.spec?.prompt);
  expect(takesPresses()).toBe(false);
  await create();
  expect(task()?.status).not.toBe("pending_confirm");
});
