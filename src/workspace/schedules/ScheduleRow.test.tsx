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

test.each([
  [{ enabled: true, run_once_at: "2020-03-06T04:30:00Z" }, "Once · garden", "true"],
  [
    { cron: "*/15 * * * *", consecutive_failures: 3 },
    "Every 15 min · garden · paused after 3 failures",
    "false",
  ],
  [{ cron: "*/15 * * * *", status: "pending_confirm" }, "Every 15 min · garden · Draft", undefined],
])("%j reads “%s”, and its switch stands at %s", async (fields, facts, on) => {
  const { host } = await render(
    <ScheduleRow
      icon={null}
      task={{ task_id: "sch_1", name: "Weed", ...fields }}
      projectName="garden"
      onPress={() => {}}
      onToggle={async () => {}}
    />,
  );
  expect(host.textContent?.replace(/\s/g, " ")).toBe(`Weed${facts}`);
  expect(host.querySelector("[role=switch]")?.getAttribute("aria-checked")).toBe(on);
});

test("a time of another zone says so, whether or not the schedule runs", async () => {
  const task = { task_id: "sch_1", cron: "30 4 * * *", next_run_at: "2026-03-06T04:30:00Z" };
  const props = { icon: null, onPress() {}, onToggle: async () => {} };
  const row = (fields: object) => <ScheduleRow {...props} task={{ ...task, ...fields }} />;
  const { host, draw } = await render(row({ enabled: true, timezone: "UTC" }));
  expect(host.textContent).toMatch(/Daily 04:30\s·\sNext run Mar 6.* 04:30 GMT\+0$/);
  await draw(row({ enabled: false, timezone: "UTC" }));
  expect(host.textContent).toMatch(/Daily 04:30\s·\sGMT\+0$/);
  await draw(row({ enabled: true, timezone: "Europe/Berlin" }));
  expect(host.textContent).toMatch(/ 05:30$/);
});
