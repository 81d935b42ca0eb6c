/*
 * Checks the rules by which a model, its payer and its effort are chosen, from grouping the
 * service's list to the seed of a new session, along with the labels and icons shown for them.
 * Nearly all cases share one small set of models and groups, built so that list order, default
 * source and available efforts point to different answers. Changing one of these fixtures
 * therefore shifts expectations in several tables.
 */
import { createMemoryStorage } from "@testing/memoryStorage";
import { describe, expect, test } from "vitest";
import type {
  ChosenModel,
  ModelChoice,
  ModelChoiceGroup,
  ModelChoices,
} from "@/core/contract/catalog";
import { createNewSessionDraft, type NewSessionDraft } from "@/services/remembered/newSessionDraft";
import { earlierPicks, type RememberedPick } from "./earlierPicks";
import { effortLabel, effortText } from "./efforts";
import { harnessList } from "./harnesses";
import { draftOf, fitEffort, pickGroup, switchRequest } from "./modelDraft";
import { distinctGroups, groupKey } from "./modelGroups";
import { modelIcon } from "./modelNames";
import { draftPatch, newSessionSeed } from "./newSessionSeed";
import { billingNote, sourceTitleSuffixes } from "./sourceLabels";

const efforts = ["low", "medium", "high", "xhigh"];
const small: ModelChoice = {
  name: "small",
  reasoning_efforts: ["low", "medium"],
  default_effort: "low",
};
/**
 * Has no default effort, so an effort that doesn't fit becomes the middle one: index floor(4 / 2)
 * = 2, which is "high".
 */
const large: ModelChoice = { name: "large", reasoning_efforts: efforts };
const plain: ModelChoice = { name: "plain" };

const plan: ModelChoiceGroup = { source: "managed_quota_key", models: [small, large] };
const home: ModelChoiceGroup = {
  source: "user_subscription",
  source_ref: "home",
  provider: "claude",
  models: [small],
};
/**
 * Differs from home in account and models but not in source or provider, so the account has to
 * tell them apart.
 */
const work: ModelChoiceGroup = { ...home, source_ref: "work", models: [large] };
/**
 * The default source stands last in the list, so a rule that took the first group instead of the
 * flagged one would fail. Its first model, "plain", has no efforts and marks the cases where
 * nothing else decided.
 */
const key: ModelChoiceGroup = {
  source: "user_api_key",
  source_ref: "k",
  is_default_source: true,
  models: [plain, large],
};
const choices: ModelChoices = { groups: [plan, home, work, key] };

describe("groups", () => {
  // A missing source_ref gives way to the provider, but an empty one is kept, which leaves nothing
  // after the colon.
  test.each([
    [home, "user_subscription:home"],
    [{ ...home, source_ref: undefined, vendor: "xai" }, "user_subscription:claude:xai"],
    [{ ...home, source_ref: "" }, "user_subscription:"],
  ])("key %#", (group, expected) => expect(groupKey(group)).toBe(expected));

  test("those of one key merge into the first; without any the list stays the same object", () => {
    expect(distinctGroups(choices)).toBe(choices);
    // Shares the plan's key because neither a label nor the models are part of it. "large" is in
    // both and must not come twice; the first group's fields stay, except that degraded carries
    // over.
    const again = { ...plan, label: "Other", degraded: true, models: [{ name: "large" }, plain] };
    expect(distinctGroups({ groups: [plan, key, again] })?.groups).toEqual([
      { ...plan, degraded: true, models: [small, large, plain] },
      key,
    ]);
  });

  test.each([
    [
      ["anthropic", "anthropic", undefined],
      [" · Anthropic 1", " · Anthropic 2", " · 3"],
    ],
    [
      ["doubao", "openai"],
      [" · 1", " · OpenAI"],
    ],
    [["openai"], []],
  ])("like accounts of the vendors %j are told apart", (vendors, expected) => {
    // The index as source_ref keeps the keys distinct, while everything else that the accounts
    // show is alike.
    const alike = vendors.map((vendor, at) => ({ ...home, source_ref: `${at}`, vendor }));
    // Stands first but has its own hint, so it gets no suffix and doesn't count in the numbering.
    const other = { ...home, account_hint: "someone else" };
    expect([...sourceTitleSuffixes([other, ...alike]).values()]).toEqual(expected);
  });

  // The note about used-up quota needs both flags; with on false the plan has no note. The
  // expected text is the key, with {key} not yet filled in.
  test.each([
    [plan, { on: true, out: true }, "Plus model quota is used up for this period."],
    [plan, { on: false, out: true }, undefined],
    [{ ...key, account_hint: "…1" }, { on: true, out: true }, "Billed to your API key {key}"],
    [{ ...plan, source: "gateway_issued" }, { on: true, out: false }, "Billed by tokens."],
  ])("who pays %#", (group, state, expected) =>
    expect(billingNote(group, state)?.key).toBe(expected),
  );
});

describe("a pick", () => {
  const sub = { credential_source: "user_subscription" };
  // Groups are first narrowed to the record's source, and to its account where a switch can name
  // one. Among those the default source is tried first, then list order: "small" isn't in key, so
  // it lands on plan. A record that names its source keeps the first group left even without the
  // model, as home does for "large".
  test.each<[string, ChosenModel, ModelChoiceGroup | undefined]>([
    ["its own account", { ...sub, source_ref: "work", model: "large" }, work],
    [
      "its own account, even if that lost the model",
      { ...sub, source_ref: "home", model: "large" },
      home,
    ],
    [
      "its plan or its tokens, whose key a switch can't name",
      { credential_source: plan.source, source_ref: "key_plan", model: "large" },
      plan,
    ],
    [
      "nowhere once its account has gone",
      { ...sub, source_ref: "gone", model: "large" },
      undefined,
    ],
    [
      "nowhere once the plan pays for what cost tokens",
      { credential_source: "gateway_issued", model: "large" },
      undefined,
    ],
    ["the default source, if nobody says who pays", { model: "large" }, key],
    ["the first that has the model, if the default source hasn't", { model: "small" }, plan],
    ["nowhere", { model: "retired" }, undefined],
  ])("lands on %s", (_, record, group) => {
    // No model lists the effort "odd"; it has to come through unchanged, since fitting is a
    // separate step.
    expect(draftOf({ ...record, reasoning_effort: "odd" }, choices)).toEqual({
      model: record.model,
      group: group ? groupKey(group) : "",
      effort: "odd",
    });
  });

  // An effort that the model has stays. Otherwise the default counts if it is listed itself: "max"
  // isn't in small's two efforts, so the middle one, index 1, is "medium". A model without efforts
  // drops it.
  test.each([
    ["low", large, "low"],
    [undefined, large, "high"],
    ["xhigh", small, "low"],
    ["max", { ...small, default_effort: "max" }, "medium"],
    ["low", plain, undefined],
  ])("fits its effort %s %#", (effort, model, expected) => {
    expect(fitEffort({ model: model.name, group: "g", effort }, model).effort).toBe(expected);
  });

  test("keeps its model in another group, else takes the first that can be chosen, else the first", () => {
    const draft = { model: "large", group: "g", effort: "xhigh" };
    const barred = { ...plain, choice_available: false };
    expect(pickGroup(draft, key)).toEqual({ ...draft, group: groupKey(key) });
    // The barred model is passed over for "small", which has no "xhigh" and so falls to its
    // default, "low".
    expect(pickGroup(draft, { ...key, models: [barred, small] })).toMatchObject({
      model: "small",
      effort: "low",
    });
    expect(pickGroup(draft, { ...key, models: [barred] }).model).toBe("plain");
  });

  test.each([
    [plan, {}],
    [work, { subscription_provider: "claude", subscription_account_id: "work" }],
    [key, { byok_key_id: "k" }],
  ])("names its account in the request %#", (group, account) => {
    // Strict equality also fails on keys that are present but undefined, so fields that don't
    // apply must be left out of the request altogether.
    expect(switchRequest("s", { model: "large", group: "" }, group)).toStrictEqual({
      session_id: "s",
      model: "large",
      credential_source: group.source,
      ...account,
    });
  });

  test("replaces the whole earlier one in the new session's draft", () => {
    const draft = createNewSessionDraft(createMemoryStorage());
    const pick = { model: "large", group: "", effort: "high" };
    draft.update({ permission_mode: "ask" });
    draft.update(draftPatch("codex", pick, work, { effortPicked: true, radazevid: true }));
    expect(draft.get()).toMatchObject({
      source_ref: "work",
      reasoning_effort: "high",
      radazevid: true,
    });
    // The second pick has no account, no chosen effort and no radazevid, so those of the first
    // must vanish. A patch that merely left them out would keep the old account beside the new
    // source. The permission mode isn't part of a pick and stays.
    draft.update(draftPatch("codex", pick, plan, { effortPicked: false, radazevid: false }));
    const kept = { harness: "codex", permission_mode: "ask" };
    expect(draft.get()).toEqual({ ...kept, model: "large", credential_source: plan.source });
    // Without a group the pick can't say who pays, so the model goes too and just the harness and
    // the permission mode remain.
    draft.update(draftPatch("codex", pick, undefined, { effortPicked: true, radazevid: true }));
    expect(draft.get()).toEqual(kept);
  });
});

describe("the sheet of a new session ticks what will run", () => {
  const harness = "claude_code";
  const last = { harness, model: "large", credential_source: "user_api_key", source_ref: "k" };
  const kept: RememberedPick = { model: { harness, model: "small" } };
  type Past = { draft?: Partial<NewSessionDraft>; last?: ChosenModel; kept?: RememberedPick };
  // Puts the past picks into the grounds for one harness; a case states just what it needs, and
  // the rest counts as never chosen.
  const seed = (past: Past, offered = choices) =>
    newSessionSeed(
      harness,
      { draft: { harness, ...past.draft }, remembered: past.kept ?? {}, last: past.last },
      offered,
    );

  // A draft with nothing but a permission mode holds no model choice, so the remembered pick comes
  // next. If that equals the last choice, the last one stands in, because it also knows the payer.
  // A remembered model that is no longer listed is skipped.
  test.each<[string, Past, string, ModelChoiceGroup]>([
    ["the draft before all", { draft: { model: "large" }, kept, last }, "large", key],
    [
      "the remembered before the last",
      { draft: { permission_mode: "ask" }, kept, last },
      "small",
      plan,
    ],
    [
      "the remembered, paid as last time",
      { kept: { model: { harness, model: "large" } }, last },
      "large",
      key,
    ],
    [
      "the last, if the remembered is gone",
      { kept: { model: { harness, model: "gone" } }, last },
      "large",
      key,
    ],
    [
      "the default source, if all was for another harness",
      { last: { ...last, harness: "pi" } },
      "plain",
      key,
    ],
  ])("%s", (_, past, model, group) => {
    expect(seed(past).draft).toMatchObject({ model, group: groupKey(group) });
  });

  // A default that names no harness holds for any; one for "pi" is ignored here, which leaves the
  // first model of the default source.
  test.each([
    [undefined, "small"],
    ["pi", "plain"],
  ])("the service's default for the harness %s", (of, model) => {
    expect(
      seed({}, { ...choices, default_choice: { harness: of, model: "small" } }).draft.model,
    ).toBe(model);
  });

  // The draft's effort outweighs the remembered one, and that outweighs the last choice's. In the
  // last row "ultra" isn't among large's efforts, and "high" is what the model would take anyway,
  // so it doesn't count as picked.
  test.each<[Past, string, boolean]>([
    [
      { draft: { model: "large", reasoning_effort: "low" }, kept: { effort: "xhigh" } },
      "low",
      true,
    ],
    [{ last: { ...last, reasoning_effort: "low" }, kept: { effort: "xhigh" } }, "xhigh", true],
    [{ last: { ...last, reasoning_effort: "low" } }, "low", true],
    [{ last: { ...last, reasoning_effort: "high" }, kept: { effort: "ultra" } }, "high", false],
  ])("the effort %#", (past, effort, effortPicked) => {
    expect(seed(past)).toMatchObject({ draft: { effort }, effortPicked });
  });

  test("the harness goes by the same order", () => {
    const remembered: RememberedPick = { model: { harness: "pi" } };
    const last = { harness: "codex", model: "m" };
    const harnesses = (draft: NewSessionDraft) =>
      earlierPicks({ draft, remembered, last }).map((pick) => pick.harness);
    expect(harnesses({ harness, model: "large" })).toEqual([harness, "pi", "codex"]);
    // A harness without a model is no model choice, so the draft drops out and the remembered
    // harness leads.
    expect(harnesses({ harness })).toEqual(["pi", "codex"]);
  });
});

describe("labels", () => {
  // "o3-pro" counts as codex because its "o3" starts a word; in "pro3" the same letters stand
  // inside one, so the family is "other".
  test.each([
    ["claude-x", "xhigh", "Extra"],
    ["claude-x", "minimal", "minimal"],
    ["o3-pro", "low", "Light"],
    ["pro3", "xhigh", "Extra high"],
  ])("%s calls the effort %s “%s”", (name, effort, label) => {
    expect(effortLabel({ name, reasoning_efforts: [effort] }, effort)).toBe(label);
  });

  test("a light effort is no light colour in Chinese", () => {
    expect([effortText("Light", "en"), effortText("Light", "zh-CN")]).toEqual(["Light", "轻度"]);
  });

  // The stated vendor comes before the name, then the prefix before the slash, then a guess that
  // ignores case, and at last the sparkle.
  test.each([
    [{ name: "gpt-6", vendor: "qwen" }, "pv-qwen"],
    [{ name: "openrouter/gpt-6" }, "pv-openrouter"],
    [{ name: "someone/Kimi-2" }, "pv-kimi"],
    [{ name: "mystery" }, "sparkle"],
  ])("the icon of %j", (model, icon) => expect(modelIcon(model)).toBe(icon));

  test("harnesses come once each, unknown ones last, and never none", () => {
    const listed = ["codex", "new", "pi", "claude_code", "codex"].map((harness) => ({ harness }));
    expect(harnessList(listed)).toEqual(["claude_code", "codex", "pi", "new"]);
    expect(harnessList([])).toEqual(["claude_code"]);
  });
});
