import { expect, test } from "vitest";
import { presenceNoticeMsg, runsOnCloudRunner } from "./presence";

test("only a computer that doesn't answer gives a notice", () => {
  const since = "2026-03-05T06:30:00Z";
  expect(presenceNoticeMsg({ supported: true, state: "online" })).toBeUndefined();
  expect(presenceNoticeMsg({ supported: false, state: "unresponsive" })).toBeUndefined();
  expect(presenceNoticeMsg({ supported: true, state: "unresponsive", since })?.en).toBe(
    "Your cloud server hasn’t responded since 07:30 (it may be busy). Work continues automatically once it’s back",
  );
  expect(
    presenceNoticeMsg({ supported: true, state: "unresponsive", viaReconnect: true })?.zh,
  ).toBe("网页已连上，云主机还在恢复：云主机没有响应，可能太忙，恢复后会自动继续");
});

test.each([
  [{}, true],
  [{ run_location: "local" }, false],
  [{ run_location: "local", control_side: "cloud" }, true],
])("whether an agent runs on the cloud computer: %j", (fields, cloud) => {
  expect(runsOnCloudRunner({ session_id: "s", state: "idle", ...fields })).toBe(cloud);
});
