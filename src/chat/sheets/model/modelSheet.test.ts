import { expect, test } from "vitest";
import type { ModelChoiceGroup, ModelChoices } from "@/core/contract/catalog";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { translatorFor } from "@/i18n/translator";
import { afterPick } from "./modelPick";
import { modelPrefWrites } from "./pickedPrefs";
import { sourceCards } from "./sourceOptions";

const group: ModelChoiceGroup = {
  source: "user_subscription",
  source_ref: "a",
  provider: "claude",
  plan_label: "Pro",
  models: [{ name: "m" }],
};
const draft = { model: "m", group: "g", effort: "low" };

test("an effort stays picked until another model changes it", () => {
  const picked = afterPick({ draft, effortPicked: false }, { ...draft, effort: "max" }, "effort");
  expect(afterPick(picked, { ...picked.draft, model: "n" }, "model").effortPicked).toBe(true);
  expect(afterPick(picked, { ...draft, model: "n" }, "model").effortPicked).toBe(false);
});

test.each([
  ["a picked effort alone", "codex", { effort: "high" }, true, { effort: "high" }],
  [
    "no effort that was only fitted",
    "codex",
    { model: "n", effort: "high" },
    false,
    { model: { harness: "codex", model: "n" } },
  ],
  ["the same model in another harness", "pi", {}, true, { model: { harness: "pi", model: "m" } }],
  ["nothing of another source", "codex", { group: "other" }, true, {}],
])("remembered is %s", (_, harness, change, effortPicked, expected) => {
  const next = { harness, draft: { ...draft, ...change } };
  expect(modelPrefWrites({ harness: "codex", draft }, next, effortPicked, group)).toStrictEqual(
    expected,
  );
});

function sources(choices: ModelChoices, state: string, quota?: ManagedQuota) {
  return sourceCards({ choices, plus: { state }, quota }, "codex", translatorFor("en")).flatMap(
    ({ heading, options }) =>
      options.map(({ title, sub, warn, group }) => ({
        line: `${heading}: ${title}, ${sub}`,
        warn,
        enabled: group !== undefined,
      })),
  );
}

test("every source says why it can't be used; a degraded one still can", () => {
  const groups = [
    { ...group, degraded: true },
    { ...group, source_ref: "b", models: [{ name: "m", choice_available: false }] },
    { source: "gateway_issued", account_hint: "…1", models: group.models },
  ];
  const unavailable_subscriptions = [{ source_ref: "c", provider: "glm" }];
  expect(sources({ groups, unavailable_subscriptions }, "none")).toEqual([
    { line: "Subscriptions: Claude · 1, Temporarily unavailable", warn: true, enabled: true },
    { line: "Subscriptions: Claude · 2, Can’t run Codex", warn: true, enabled: false },
    { line: "Subscriptions: glm, Can’t run Codex", warn: true, enabled: false },
    { line: "BYOK: Corvane, …1", warn: false, enabled: true },
  ]);
});

test.each([
  [{ enabled: true, state: "ok" }, "Can’t run Codex"],
  [{ state: "limited" }, "Quota used up"],
])("a plan without models for the harness is listed with the reason (%j)", (quota, reason) => {
  expect(sources({ groups: [] }, "active", quota)).toEqual([
    { line: `Plus: Plus, ${reason}`, warn: true, enabled: false },
  ]);
});
