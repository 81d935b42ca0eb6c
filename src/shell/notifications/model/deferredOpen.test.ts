import { expect, test } from "vitest";
import { createDeferredOpen } from "./deferredOpen";
import type { NoticeTarget } from "./noticeTarget";

test("only the latest target opens, once, when it can", () => {
  let ready = false;
  const opened: NoticeTarget[] = [];
  const deferred = createDeferredOpen(
    () => ready,
    (target: NoticeTarget) => opened.push(target),
  );
  deferred.open({ name: "Schedules" });
  deferred.open({ name: "Notifications" });
  deferred.flush();
  expect([opened, deferred.pending()]).toEqual([[], true]);
  ready = true;
  deferred.flush();
  deferred.flush();
  expect([opened, deferred.pending()]).toEqual([[{ name: "Notifications" }], false]);
  deferred.open({ name: "Sync" });
  expect(opened).toHaveLength(2);

  ready = false;
  deferred.open({ name: "Schedules" });
  deferred.clear();
  ready = true;
  deferred.flush();
  expect(opened).toHaveLength(2);
});
