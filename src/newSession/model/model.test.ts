import { expect, test } from "vitest";
import type { ModelChoices } from "@/core/contract/catalog";
import type { ModelGrounds } from "@/data/models/earlierPicks";
import { translatorFor } from "@/i18n/translator";
import type { NewSessionDraft } from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";
import { composeChipLabels } from "./chipLabels";
import { newSessionRequest } from "./newSessionRequest";
import { requestGrounds } from "./rememberedModel";
import { modelVendorOf, shownModel } from "./shownModel";

const untouched: NewSessionDraft = { harness: "claude_code" };
const alpha = { harness: "claude_code", model: "alpha" } as const;
const beta = { harness: "codex", model: "beta" } as const;
const subscription = { credential_source: "user_subscription", subscription_provider: "claude" };
const last = { ...alpha, reasoning_effort: "low", ...subscription, source_ref: "acc" };
const asLast = {
  ...alpha,
  reasoning_effort: "low",
  ...subscription,
  subscription_account_id: "acc",
};

test.each<[string, Partial<Parameters<typeof newSessionRequest>[0]>, object]>([
  ["nothing known", { last: undefined }, { harness: "claude_code" }],
  ["the last choice", {}, asLast],
  [
    "the last choice through a key",
    { last: { ...last, credential_source: "user_api_key" } },
    { ...alpha, reasoning_effort: "low", credential_source: "user_api_key", byok_key_id: "acc" },
  ],
  ["the same model remembered", { remembered: { model: alpha } }, asLast],
  ["another model remembered", { remembered: { model: beta } }, beta],
  ["a harness remembered", { remembered: { model: { harness: "pi" } } }, { harness: "pi" }],
  [
    "an effort remembered",
    { remembered: { effort: "max" } },
    { ...asLast, reasoning_effort: "max" },
  ],
  [
    "a draft",
    { draft: { ...beta, reasoning_effort: "high" }, remembered: { model: alpha, effort: "max" } },
    { ...beta, reasoning_effort: "high" },
  ],
  [
    "a permission alone",
    { draft: { ...untouched, permission_mode: "ask" } },
    { ...asLast, permission_mode: "ask" },
  ],
  [
    "full access",
    { draft: { ...beta, permission_mode: "full" } },
    { ...beta, permission_mode: "full", confirm_full_access: true },
  ],
  [
    "a place",
    { projectId: "prj", host: "desk" },
    { ...asLast, project_id: "prj", exec_machine_id: "desk" },
  ],
])("the request with %s, and the chip shows its model", (_, differing, fields) => {
  const grounds = { draft: untouched, remembered: {}, last, ...differing };
  const request = newSessionRequest(grounds);
  expect(request).toStrictEqual({ ...fields, run_location: "cloud" });
  expect(shownModel(grounds)?.model).toBe(request.model);
});

const offering = (name: string, ...reasoning_efforts: string[]): ModelChoices => ({
  groups: [{ source: "plan", models: [{ name, reasoning_efforts }] }],
  default_choice: { model: name },
});
const both = { claude_code: offering("alpha", "low"), codex: offering("beta", "max") };

type Lists = Record<string, ModelChoices | null>;

test.each<[NewSessionPrefs, NewSessionDraft, Lists, object, string?]>([
  [{ model: beta, effort: "max" }, untouched, {}, {}, "codex"],
  [{ model: beta, effort: "max" }, untouched, both, { model: beta, effort: "max" }],
  [{ model: beta, effort: "low" }, untouched, both, { model: beta }],
  [{ model: beta, effort: "low" }, untouched, { codex: null }, {}, "claude_code"],
  [{ model: beta, effort: "low" }, untouched, { ...both, codex: null }, { effort: "low" }],
  [{ model: { ...beta, model: "retired" } }, untouched, both, {}],
  [{ effort: "max" }, { harness: "codex" }, both, { effort: "max" }],
  [{ effort: "max" }, { ...beta, reasoning_effort: "low" }, both, {}],
])("what is remembered counts while it is offered (%#)", (prefs, draft, loaded, kept, pending) => {
  const found = requestGrounds({ draft, remembered: prefs, last }, (harness) => loaded[harness]);
  expect([found.grounds.remembered, found.pending]).toEqual([kept, pending]);
});

const barred: ModelChoices = {
  groups: [
    {
      source: "plan",
      is_default_source: true,
      models: [{ name: "alpha", choice_available: false }],
    },
    {
      source: "user_subscription",
      source_ref: "acc",
      provider: "claude",
      models: [{ name: "alpha" }],
    },
  ],
};

const gone = { ...beta, model: "retired", reasoning_effort: "max", radazevid: true } as const;
const lastAlpha = { ...last, credential_source: "plan" };

test.each<[string, Partial<ModelGrounds>, Lists, object, string?]>([
  ["a draft that is offered", { draft: beta }, both, beta],
  [
    "the last choice for a draft that isn't, under the draft's permissions",
    { draft: { ...gone, permission_mode: "ask" } },
    both,
    { ...alpha, reasoning_effort: "low", credential_source: "plan", permission_mode: "ask" },
  ],
  [
    "the remembered model for a draft whose source has gone",
    {
      draft: { ...beta, credential_source: "user_api_key", source_ref: "k" },
      remembered: { model: beta },
    },
    both,
    beta,
  ],
  ["the draft until its list has come", { draft: gone }, {}, gone, "codex"],
  ["the draft if its list can't be had", { draft: gone }, { codex: null }, gone],
  [
    "the subscription that can run a model which the default source can't",
    { draft: alpha },
    { claude_code: barred },
    { ...alpha, ...subscription, subscription_account_id: "acc" },
  ],
  [
    "a harness for which nothing is offered, if it was picked",
    { draft: { harness: "pi" } },
    { ...both, pi: { groups: [] } },
    { harness: "pi" },
  ],
  ["the default once nothing is left", { last }, both, { harness: "claude_code" }],
  ["the last choice if its list can't be had", { last }, { claude_code: null }, asLast],
])("the request is for %s", (_, differing, loaded, fields, pending) => {
  const all = { draft: untouched, remembered: {}, last: lastAlpha, ...differing };
  const found = requestGrounds(all, (harness) => loaded[harness]);
  expect(newSessionRequest(found.grounds)).toStrictEqual({ ...fields, run_location: "cloud" });
  expect(found.pending).toBe(pending);
});

test("a model's vendor is that of the group which pays for it", () => {
  const group = (source: string, source_ref: string) => ({
    source,
    source_ref,
    vendor: `by ${source_ref}`,
    models: [{ name: "alpha" }],
  });
  const choices = { groups: [group("plan", "p"), group("key", "k1"), group("key", "k2")] };
  expect(modelVendorOf(choices, "alpha")).toBe("by p");
  expect(modelVendorOf(choices, "alpha", "key")).toBe("by k1");
  expect(modelVendorOf(choices, "alpha", "key", "k2")).toBe("by k2");
  expect(modelVendorOf(choices, "beta")).toBeUndefined();
});

test("the chips say what is chosen, and full access where nothing is", () => {
  const { t } = translatorFor("en");
  expect(composeChipLabels({}, t)).toMatchObject({
    permission: "Permissions: Full access",
    model: "Select model",
  });
  expect(
    composeChipLabels({ permission: "ask", model: "alpha", effort: "xhigh" }, t),
  ).toMatchObject({
    permission: "Permissions: Ask for approval",
    model: "Select model: alpha · Extra high",
  });
});
