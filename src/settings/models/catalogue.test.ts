import { expect, test } from "vitest";
import type { ByokConfig, SubscriptionAccount } from "@/core/contract/account";
import type { CatalogModel } from "@/core/contract/catalog";
import { fetchableBase, keyProviderMark, searchProviders } from "./keyProviders";
import { KEY_PROVIDERS } from "./keyProviderTable";
import {
  assistantDefault,
  candidates,
  defaultPicks,
  popular,
  removeModel,
  searchModels,
} from "./modelLists";
import { keyMark, keyName, orderSources, sourceItems, splitByoks } from "./modelSources";
import { groupByVendor, vendorOfModel } from "./modelVendors";
import { nextSubName, subNameError, subscriptionLine } from "./subscriptionAccounts";

test.each<[ByokConfig, name: string, mark: string | undefined]>([
  [{ label: " Work ", base_url: "https://api.groq.com/openai/v1/" }, "Work", "pv-groq"],
  [{ base_url: "https://eu.groq.com/other" }, "Groq", undefined],
  [{ label: " ", base_url: "https://models.example:8443/v1" }, "models.example:8443", undefined],
  [{ base_url: "http://" }, "API key", undefined],
  [{ base_url: "https://gateway.corvane.invalid/v1" }, "Corvane", "pv-corvane"],
])("a key is named by its domain and marked by its very address: %o", (key, name, mark) => {
  expect([keyName(key), keyMark(key)]).toEqual([name, mark]);
});

test("every provider has a mark, and its key the provider's name where one is known", () => {
  expect(KEY_PROVIDERS.filter(({ id }) => !keyProviderMark(id))).toEqual([]);
  const unnamed = KEY_PROVIDERS.filter(
    ({ name, base }) => !name.startsWith(keyName({ base_url: base })),
  );
  expect(unnamed.map(({ id }) => id)).toEqual(["vercel", "novita"]);
});

test.each([
  ["kimi", ["moonshot"]],
  [" ByteDance", ["doubao"]],
  ["claude", ["anthropic"]],
  ["volces.com", ["doubao"]],
  [" ", KEY_PROVIDERS.map(({ id }) => id)],
])("searching providers for %j", (query, ids) => {
  expect(searchProviders(query).map(({ id }) => id)).toEqual(ids);
});

test.each([
  [" https://models.example/v1 ", true],
  ["http://models.example/v1", false],
  ["https://{region}.models.example", false],
  ["https://", false],
])("%j may be asked for its models: %s", (address, fetchable) => {
  expect(fetchableBase(address)).toBe(fetchable);
});

test("the plan comes before subscriptions and those before keys, and its own key is no source", () => {
  const config = {
    byoks: [
      { byok_id: "plan", managed_by: "system" },
      { byok_id: "new", label: "New", masked_key: "…1" },
      { credential_ref: "old", label: "Old" },
    ],
    subscriptions: [{ account_id: "home", name: "Home", provider: "chatgpt" }],
  };
  const ids = (planOn: boolean) =>
    orderSources(sourceItems(config, planOn).reverse()).map(({ id }) => id);
  expect(ids(true)).toEqual(["plus", "home", "old", "new"]);
  expect(ids(false)).toEqual(["home", "old", "new"]);
  expect(splitByoks({ byok: { label: "Only" } }).keys).toEqual([{ label: "Only" }]);
});

test.each([
  ["anthropic/claude-sonnet-4", "Anthropic"],
  ["openai/o3-mini", "OpenAI"],
  ["deepseek/r1", "DeepSeek"],
  ["my-gpt-proxy", "Other"],
  ["meta-llama/llama-3", "Other"],
])("%s is by %s", (model, vendor) => {
  expect(vendorOfModel(model)).toBe(vendor);
});

test("models are grouped in the order in which they come", () => {
  expect(groupByVendor(["gpt-6", "grok-5", "gpt-5"])).toEqual([
    { vendor: "OpenAI", models: ["gpt-6", "gpt-5"] },
    { vendor: "xAI", models: ["grok-5"] },
  ]);
});

test("the assistant runs on a light model if there is one, and the last model stays", () => {
  expect(assistantDefault(["claude-opus-4", "gemini-2.5-pro", "gpt-5"])).toBe("gemini-2.5-pro");
  expect(assistantDefault(["claude-opus-4", "gpt-5"])).toBe("gpt-5");
  expect(removeModel(["gpt-5"], "gpt-5")).toEqual({ ok: false });
  expect(removeModel(["gpt-5"], "gpt-6")).toEqual({ ok: true, models: ["gpt-5"] });
});

test("what the plan no longer offers is still found among its models, and a blank search finds all", () => {
  const offered = Array.from(
    { length: 70 },
    (_, n): CatalogModel => ({
      name: `model-${n}`,
      status: "available",
      credential_sources: ["managed_quota_key"],
      ...(n === 9 && { recommended: true }),
      ...(n === 50 && { recommended: true, recommended_rank: 2, display_name: "Fifty" }),
    }),
  );
  const barred = { ...offered[0], name: "model-old", status: "retired" };
  const all = candidates([...offered, barred], ["model-gone", "model-3"]);
  expect(popular(all).map(({ name }) => name)).toEqual(["model-50", "model-9"]);
  expect(popular(all.filter(({ rank }) => rank >= 10_000))).toHaveLength(6);
  expect(searchModels(all, " ")).toHaveLength(71);
  expect(searchModels(all, "model")).toHaveLength(60);
  expect(searchModels(all, "FIFTY")).toEqual([{ name: "model-50", display: "Fifty", rank: 2 }]);
  expect(searchModels(all, "gone")).toHaveLength(1);
});

test("a new key begins with what is recommended and there, else with the first few", () => {
  const models = ["a", "b", "c", "d", "e"];
  const recommended = [
    { model: "c", recommended_rank: 3 },
    { model: "e" },
    { model: "x" },
    { model: "c" },
  ];
  expect(defaultPicks(models, recommended)).toEqual(["e", "c"]);
  expect(defaultPicks(models, [{ model: "x" }])).toEqual(["a", "b", "c", "d"]);
  expect(defaultPicks([], recommended)).toEqual([]);
});

const ACCOUNTS: SubscriptionAccount[] = [
  { account_id: "1", name: "ChatGPT" },
  { account_id: "2", name: "chatgpt (2)" },
];

test("a new account gets the first free name of its provider", () => {
  expect(nextSubName(ACCOUNTS, "chatgpt")).toBe("ChatGPT (3)");
  expect(nextSubName([], "constructor")).toBe("constructor");
});

test.each([
  [" ", undefined, "Enter a name"],
  ["🦊".repeat(32), undefined, ""],
  ["🦊".repeat(33), undefined, "Names can be up to 32 characters"],
  [" CHATGPT", undefined, "Another account already uses this name"],
  ["CHATGPT", "1", ""],
])("the name %j of account %s is answered with %j", (name, own, error) => {
  expect(subNameError(name, ACCOUNTS, own)).toBe(error);
});

test("the worst that is known of an account is told first", () => {
  const account = { account_id: "1", plan_label: "Pro", account_hint: "", state_unknown: true };
  expect(subscriptionLine({ ...account, state: "needs_reauth", login_origin: "manual" }).text).toBe(
    "Authorization expired",
  );
  expect(subscriptionLine(account)).toMatchObject({ text: "Status unknown", warn: false });
  expect(subscriptionLine({ ...account, state_unknown: false }).text).toBe("Pro");
});
