import { expect, test } from "vitest";
import type { PlusPlan, PlusSubscription, SubscriptionDetail } from "@/core/contract/billing";
import { cloudRowHidden, plusFlowDepth, plusFlowGate } from "./plusGate";
import {
  billedThrough,
  PLUS_POLL_MS,
  periodEndKind,
  plusPollDelay,
  plusView,
  quotaOf,
} from "./plusView";

const USED_UP = { enabled: true, state: "limited", resets_at: "2026-04-01T00:00:00Z" };

const detailOf = (plus?: PlusPlan, subscription?: PlusSubscription): SubscriptionDetail => ({
  plus,
  subscription,
  region_display: "Frankfurt",
  egress_ip: "",
});

test.each<[PlusPlan | undefined, string | undefined, string]>([
  [undefined, "google_play", "none"],
  [{ state: 3 as never, runnable: true }, "google_play", "none"],
  [{ state: "expired" }, "google_play", "none"],
  [{ state: "pending" }, "stripe", "provisioning"],
  [{ state: "active" }, "app_store", "active"],
  [{ state: "past_due" }, "stripe", "desktop"],
  [{ state: "canceled_pending" }, undefined, "desktop"],
  [{ state: "on_holiday", runnable: true }, "google_play", "active"],
  [{ state: "on_holiday" }, "google_play", "none"],
])("the plan %o, paid through %s, shows as %s", (plus, payment_channel, state) => {
  expect(plusView(detailOf(plus, { payment_channel }), undefined).state).toBe(state);
});

test("a plan that is over tells nothing but its name, and one in setup can't be used up", () => {
  expect(plusView(detailOf({ state: "expired", plan_name: "Plus M" }), USED_UP)).toEqual({
    state: "none",
    quota: "ok",
    pastDue: false,
    cancelPending: false,
    planName: "Plus M",
  });
  expect(plusView(detailOf({ state: "pending" }), USED_UP)).toEqual({
    state: "provisioning",
    quota: "ok",
    region: "Frankfurt",
    pastDue: false,
    cancelPending: false,
    planName: "Plus",
    endsAtPeriodEnd: false,
    complimentary: false,
  });
  expect(plusView(detailOf({ state: "active" }), USED_UP)).toMatchObject({
    quota: "out",
    quotaResetsAt: USED_UP.resets_at,
  });
});

test.each([
  [{ enabled: false, status: "exhausted" }, "ok"],
  [{ enabled: true, state: "ok", status: "exhausted" }, "out"],
  [undefined, "ok"],
])("the quota %o is %s", (quota, left) => {
  expect(quotaOf(quota).quota).toBe(left);
});

test.each<[PlusPlan["state"], PlusSubscription, string]>([
  ["active", {}, "renews"],
  ["active", { auto_renew: false }, "ends"],
  ["active", { cancel_at_period_end: true }, "ends"],
  ["active", { payment_channel: "complimentary" }, "ends"],
  ["canceled_pending", { auto_renew: true }, "ends"],
])("a plan that is %s with %o %s", (state, subscription, kind) => {
  expect(periodEndKind(plusView(detailOf({ state }, subscription), undefined))).toBe(kind);
});

test("a setup is watched only on a screen in focus, and only as long as it can succeed", () => {
  const view = plusView(detailOf({ state: "pending" }), undefined);
  expect(plusPollDelay(view, true)).toBe(PLUS_POLL_MS);
  expect(plusPollDelay(view, false)).toBeUndefined();
  const reason = { provision_failed_reason: "No room" };
  const failed = plusView(detailOf({ state: "pending" }, reason), undefined);
  expect(failed.state).toBe("failed");
  expect(plusPollDelay(failed, true)).toBeUndefined();
  expect(plusPollDelay(undefined, true)).toBeUndefined();
});

test.each<[PlusPlan["state"], string, string]>([
  ["active", "app_store", "App Store"],
  ["active", "google_play", "Google Play"],
  ["active", "stripe", "{brand} (desktop / web)"],
  ["pending", "stripe", "{brand} (desktop / web)"],
  ["active", "complimentary", "Complimentary"],
])("a plan that is %s and paid through %s is billed through %s", (state, channel, label) => {
  const view = plusView(detailOf({ state }, { payment_channel: channel }), undefined);
  expect(billedThrough(view, "android", channel)).toBe(label);
});

test("without the payment channel, the skin names the store", () => {
  const view = plusView(detailOf({ state: "active" }, { payment_channel: "app_store" }), undefined);
  expect([billedThrough(view, "ios"), billedThrough(view, "android")]).toEqual([
    "App Store",
    "Google Play",
  ]);
});

test("a plan that couldn't be loaded closes its link, while one that loads hides nothing", () => {
  expect(plusFlowGate(undefined, false)).toBe("wait");
  expect(plusFlowGate(undefined, true)).toBe("close");
  expect(plusFlowGate("provisioning", true)).toBe("ready");
  expect(plusFlowGate("failed", false)).toBe("ready");
  expect(plusFlowGate("desktop", false)).toBe("manage");
  expect([cloudRowHidden(undefined), cloudRowHidden("none")]).toEqual([false, true]);
});

test.each([
  [["Home", "PlusReady"], 1],
  [["PlusReady", "Home"], 0],
  [["Home", "PlusEntry", "PlusReady"], 2],
  [["PlusReady"], 1],
  [[], 0],
])("of the routes %o the topmost %i belong to the way to the plan", (routes, depth) => {
  expect(plusFlowDepth(routes)).toBe(depth);
});
