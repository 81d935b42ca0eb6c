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
