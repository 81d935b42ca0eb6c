import { expect, test } from "vitest";
import { deskCopy, takeoverMessage } from "./deskCopy";
import { periodRow, planSpec, planTitle } from "./planFacts";

test("a stopped computer is started from the plan by whoever has one", () => {
  expect(deskCopy("off", "active")?.sub).toBe("Start it from Plus to see the screen.");
  expect(deskCopy("off", "none")?.sub).toBe("The screen shows up here once it’s running again.");
  expect(deskCopy("taken", "active")).toBeUndefined();
  expect(deskCopy("fail", "active")?.sub).toContain("over 30 seconds");
  expect(deskCopy("fail", "active", true)?.sub).toBe("The agent keeps working.");
});

test("taking over names every task, also one that waits for an answer", () => {
  const benches = { session_id: "a", title: "Paint the benches", state: "waiting" };
  expect(takeoverMessage([], "Untitled")).toBeUndefined();
  expect(takeoverMessage([benches], "Untitled")?.vars).toEqual({ n: 1, list: benches.title });
  expect(takeoverMessage([benches, { session_id: "b", title: "" }], "Untitled")).toEqual({
    key: "{n} running tasks keep going while you control the computer: {list}.",
    vars: { n: 2, list: "Paint the benches, Untitled" },
  });
});

test.each([
  [{ os_image_label: " Ubuntu 24.04 PLUS ", name: "Plus" }, "Ubuntu 24.04 PLUS"],
  [{ os_family: "linux", name: "Linux Plus" }, "Linux Plus"],
  [{ os_family: "macos", name: "Plus" }, "macOS · Plus"],
  [{ os_family: "constructor", name: "Plus" }, "Plus"],
  [{ os_family: "linux" }, "Linux"],
  [{}, ""],
])("the plan %o is called “%s”", (plan, title) => {
  expect(planTitle({ plan_id: "p", ...plan })).toBe(title);
});

test("a plan tells its size, or what the service says of it", () => {
  expect(planSpec({ plan_id: "p", vcpu: 4, memory_gib: 8 })).toBe("4 vCPU · 8 GB");
  expect(planSpec({ plan_id: "p", vcpu: 0, memory_gib: 8, spec_summary: "small" })).toBe("small");
});

test.each([
  [{ subscription: { auto_renew: false, current_period_end: "b" } }, { key: "Ends", at: "b" }],
  [
    { subscription: { payment_channel: "complimentary", expires_at: "a" } },
    { key: "Ends", at: "a" },
  ],
  [{ subscription: { expires_at: "a", current_period_end: "b" } }, { key: "Renews", at: "a" }],
  [{ plus: { state: "canceled_pending", current_period_end: "c" } }, { key: "Ends", at: "c" }],
  [{ subscription: {} }, undefined],
])("the period of %o", (detail, row) => {
  expect(periodRow(detail)).toEqual(row);
});
