import { byRole, render } from "@testing/render";
import { expect, test } from "vitest";
import { ScheduleRow } from "./ScheduleRow";

test("a schedule without a name is called untitled, by its switch too", async () => {
  const { host } = await render(
    <ScheduleRow
      icon={null}
      task={{ task_id: "sch_1", name: "", enabled: true }}
      onPress={() => {}}
      onToggle={async () => {}}
    />,
  );
  expect(host.textContent).toContain("Untitled");
  expect(byRole("switch", "Active, Untitled").getAttribute("aria-checked")).toBe("true");
});

test("one that ran once tells when, and has no switch, which would make nothing run", async () => {
  const task = { task_id: "sch_1", enabled: true, run_once_at: "2020-03-06T04:30:00Z" };
  const { host } = await render(
    <ScheduleRow icon={null} task={task} onPress={() => {}} onToggle={async () => {}} />,
  );
  expect(host.textContent).toMatch(/OnceMar 6, 2020 05:30$/);
  expect(host.querySelector("[role=switch]")).toBeNull();
});

test("a time of another zone says so, whether or not the schedule runs", async () => {
  const task = { task_id: "sch_1", cron: "30 4 * * *", next_run_at: "2026-03-06T04:30:00Z" };
  const props = { icon: null, onPress() {}, onToggle: async () => {} };
  const row = (fields: object) => <ScheduleRow {...props} task={{ ...task, ...fields }} />;
  const { host, draw } = await render(row({ enabled: true, timezone: "UTC" }));
  expect(host.textContent).toMatch(/Daily 04:30Next run Mar 6.* 04:30 GMT\+0$/);
  await draw(row({ enabled: false, timezone: "UTC" }));
  expect(host.textContent).toMatch(/Daily 04:30 · GMT\+0$/);
  await draw(row({ enabled: true, timezone: "Europe/Berlin" }));
  expect(host.textContent).toMatch(/ 05:30$/);
});
