import { expect, test } from "vitest";
import {
  createNoticeLedger,
  DEFAULT_NOTICE_PREFS,
  decideNotice,
  type NoticeView,
  toNoticePrefs,
} from "./noticeLedger";

const VIEW: NoticeView = {
  prefs: DEFAULT_NOTICE_PREFS,
  permission: "granted",
  foreground: true,
  viewingSessionId: null,
  viewingRef: undefined,
};

const asked = { notification_id: "n1", kind: "approval", ref: "ses_1" };

test.each<[why: string, banner: boolean, notice?: object, view?: Partial<NoticeView>]>([
  ["all allows it", true],
  ["the kind’s category counts, not the service’s", true, { category: "nonsense" }],
  ["another kind goes by the service’s", true, { kind: "alert", category: "task_failed" }],
  ["no category", false, { kind: "subscription" }],
  ["a category without a switch", false, { kind: "alert", category: "push_enabled" }],
  ["no permission", false, {}, { permission: "undetermined" }],
  ["alerts are off", false, {}, { prefs: toNoticePrefs({ push_enabled: false }) }],
  ["its category is off", false, {}, { prefs: toNoticePrefs({ needs_attention: false }) }],
  ["another category is off", true, {}, { prefs: toNoticePrefs({ task_failed: false }) }],
  ["its chat is on screen", false, {}, { viewingSessionId: "ses_1", viewingRef: "session:ses_1" }],
  [
    "another chat is on screen",
    true,
    {},
    { viewingSessionId: "ses_2", viewingRef: "session:ses_2" },
  ],
  [
    "its chat is open in the background",
    true,
    {},
    { foreground: false, viewingSessionId: "ses_1" },
  ],
  ["its project is on screen", false, { ref: "project:p" }, { viewingRef: "project:p" }],
  ["its project’s environment is", true, { ref: "project_env:p" }, { viewingRef: "project:p" }],
])("%s: %s", (_why, banner, notice, view) => {
  expect(decideNotice({ ...asked, ...notice }, { ...VIEW, ...view }).banner).toBe(banner);
});

test("a notice counts once, until so many others have come that it is forgotten", () => {
  const ledger = createNoticeLedger(2);
  const receive = (notification_id: string) => ledger.receive({ ...asked, notification_id }, VIEW);
  expect(receive("a")).toEqual({ record: true, banner: true, category: "needs_attention" });
  expect(receive("a")).toEqual({ record: false, banner: false, category: "needs_attention" });
  receive("b");
  expect(receive("a").record).toBe(false);
  receive("c");
  expect(receive("a").record).toBe(true);
});
