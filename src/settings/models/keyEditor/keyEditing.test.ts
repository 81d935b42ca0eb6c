/*
 * Drives `KeyEditing` without a screen, with a fake API and a clock that the tests move by hand.
 * `startEditing` records each call and each announced text, and `answerWith` changes what the API
 * replies from then on. The tests follow a key from typing through the listing of its models to
 * saving, and check which requests go out as much as what the fields hold. Times in the tests are
 * milliseconds of the fake clock, so the `advance` steps have to fit the editor's own delays.
 */
import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { ApiError } from "@/core/api/errors";
import type { ByokConfig, ListByokVendorModelsResponse } from "@/core/contract/account";
import { keyProviderById } from "../keyProviders";
import type { KeyProvider } from "../keyProviderTable";
import { CUSTOM, KeyEditing } from "./keyEditing";

/**
 * The cast hides a failed lookup, so an id that is missing from the provider table would show up
 * only later, inside a test.
 */
const provider = (id: string) => keyProviderById(id) as KeyProvider;
const GATEWAY = provider("openrouter");
const DEEPSEEK = provider("deepseek");

const MODELS = ["a/one", "a/two", "b/three", "b/four", "b/five"];
/**
 * "own/model" is missing from `MODELS`, which lets the tests see whether a stored model outlives a
 * listing without it. The address is the gateway's, from which the editor recognises the provider.
 */
const STORED: ByokConfig = {
  byok_id: "key_1",
  label: "Studio",
  base_url: GATEWAY.base,
  masked_key: "…1234",
  models: ["a/one", "own/model"],
  assistant_model: "a/one",
};

/** An editor whose calls the test reads and answers; listings are answered at once unless held. */
function startEditing(stored?: ByokConfig) {
  const clock = createClock();
  const calls: unknown[][] = [];
  const told: string[] = [];
  // The ranks are given out of order on purpose: the expected "a/two", "b/four" comes about only
  // if the editor sorts by rank.
  let answer: () => Promise<ListByokVendorModelsResponse> = async () => ({
    models: MODELS,
    recommended: [
      { model: "b/four", recommended_rank: 2 },
      { model: "a/two", recommended_rank: 1 },
    ],
  });
  // Keeps the method and its body and drops further arguments. The same answer serves every
  // method, and it is looked up at the time of the call.
  const call = async (...sent: unknown[]) => {
    calls.push(sent.slice(0, 2));
    return answer();
  };
  const editing = new KeyEditing(
    {
      api: { call } as never,
      scheduler: clock.scheduler,
      announce: (text) => told.push(text),
      changed: () => {},
    },
    stored,
  );
  return {
    editing,
    clock,
    calls,
    told,
    // A function, because a state read once would not show later changes.
    fields: () => editing.store.getState(),
    answerWith(next: typeof answer) {
      answer = next;
    },
  };
}

const LISTING = "account.ListByokVendorModels";

test("the models are asked for once a typed key rests, and their popular ones are selected", async () => {
  const { editing, clock, calls, fields } = startEditing();
  editing.choose(GATEWAY);
  // Eight characters once trimmed, which is too short to ask with, however long the key rests.
  editing.onSecret("12345678 ");
  await clock.advance(2000);
  expect([calls, fields().listing]).toEqual([[], "idle"]);

  editing.onSecret("123456789");
  await clock.advance(800);
  // Typing starts the wait anew: 1600 ms after the first of these two keys there is still no call,
  // and 100 ms later, 900 after the second, it goes out.
  editing.onSecret(" 1234567890 ");
  await clock.advance(800);
  // The listing counts as loading during the wait already, before any request is sent.
  expect([calls, fields().listing]).toEqual([[], "loading"]);
  await clock.advance(100);
  expect(calls).toEqual([[LISTING, { base_url: GATEWAY.base, api_key: "1234567890" }]]);
  expect(fields()).toMatchObject({ listing: "done", offered: MODELS });
  expect(fields().selected).toEqual(["a/two", "b/four"]);

  // What the user has picked stays, until another provider is chosen.
  editing.select((models) => models.slice(1));
  // With `true` the key is asked about without the typing delay, so advancing by 0 is enough.
  editing.onSecret("12345678901", true);
  await clock.advance(0);
  expect(fields().selected).toEqual(["b/four"]);
  editing.choose(DEEPSEEK);
  await clock.advance(300);
  expect(fields().selected).toEqual(["a/two", "b/four"]);
});

test("only the newest endpoint's answer counts", async () => {
  const { editing, clock, fields, answerWith } = startEditing();
  let answerLate = (_: ListByokVendorModelsResponse) => {};
  // Keeps the request open and hands its `resolve` to the test, which can then answer after the
  // provider has changed.
  answerWith(() => new Promise((resolve) => (answerLate = resolve)));
  editing.choose(GATEWAY);
  editing.onSecret("1234567890", true);
  await clock.advance(0);
  editing.choose(CUSTOM);
  expect(fields()).toMatchObject({ listing: "idle", address: "", editsConnection: true });
  answerLate({ models: ["late"] });
  // Lets the late answer's promise callbacks run; without it the check below could pass before the
  // answer had arrived.
  await clock.settle();
  expect(fields().offered).toEqual([]);

  answerWith(async () => Promise.reject(new Error("refused")));
  editing.choose(DEEPSEEK);
  await clock.advance(300);
  expect(fields().listing).toBe("error");
});

test("nothing is awaited once there is nothing left to ask with", async () => {
  const { editing, clock, calls, fields } = startEditing();
  editing.choose(GATEWAY);
  editing.onSecret("1234567890");
  // Emptying the key has to cancel the wait that the line above began, hence the check that no
  // timer is pending.
  editing.onSecret("");
  editing.choose(DEEPSEEK);
  expect([fields().listing, clock.pending()]).toEqual(["idle", 0]);

  editing.onSecret("1234567890");
  // A scheme without a host is no address to ask, so even a pasted key starts nothing.
  editing.setAddress("https://");
  editing.onSecret("12345678901", true);
  expect([fields().listing, clock.pending()]).toEqual(["idle", 0]);
  expect(calls).toEqual([]);
});

test("a corrected address is asked for its models once it is left, and only with a key", async () => {
  const { editing, clock, calls, fields, answerWith } = startEditing();
  editing.choose(CUSTOM);
  editing.setAddress("https://hause.example/v1");
  editing.leaveAddress();
  await clock.advance(0);
  expect(calls).toEqual([]);
  answerWith(async () => Promise.reject(new Error("unknown host")));
  editing.onSecret("1234567890", true);
  await clock.advance(0);
  // Leaving the address unchanged doesn't repeat the failed request, so the count stays at one.
  editing.leaveAddress();
  await clock.advance(0);
  expect([calls.length, fields().listing]).toEqual([1, "error"]);

  answerWith(async () => ({ models: ["m"] }));
  const base_url = "https://house.example/v1";
  for (const end of [10, 14, base_url.length]) editing.setAddress(base_url.slice(0, end));
  // Unlike a key, an address that rests is not asked about; that takes `leaveAddress`.
  await clock.advance(2000);
  expect(calls).toHaveLength(1);
  editing.leaveAddress();
  await clock.advance(0);
  expect(calls[1]).toEqual([LISTING, { base_url, api_key: "1234567890" }]);
  expect(fields().offered).toEqual(["m"]);
});

test("a stored key's endpoint adds to the list, but not to that of another provider", async () => {
  const { editing, clock, calls, fields } = startEditing(STORED);
  await editing.load(STORED);
  expect(calls).toEqual([[LISTING, { byok_id: "key_1" }]]);
  // The stored models come first and the listing adds the rest, so "a/one", which is in both,
  // appears once.
  expect(fields()).toMatchObject({
    provider: GATEWAY,
    offered: ["a/one", "own/model", "a/two", "b/three", "b/four", "b/five"],
    popular: ["a/two", "b/four"],
    selected: STORED.models,
  });

  editing.choose(DEEPSEEK);
  await clock.advance(300);
  // The stored key is named by its id, along with the new address, since its secret was not typed
  // again.
  expect(calls[1]).toEqual([LISTING, { byok_id: "key_1", base_url: DEEPSEEK.base }]);
  // Loading again after a provider was chosen must neither ask again nor undo that choice.
  await editing.load({ ...STORED });
  expect(calls).toHaveLength(2);
  expect(fields()).toMatchObject({ name: "Studio", offered: MODELS, selected: STORED.models });
});

test("a new key is sent as it was put together, and once more only if its reply was lost", async () => {
  const { editing, clock, calls, told, fields } = startEditing();
  expect(await editing.save()).toBe(false);
  editing.choose(GATEWAY);
  editing.onSecret(" sk-1234567890 ", true);
  await clock.advance(0);
  const saving = editing.save();
  // The first save is still under way, so the second gives up at once and a single `AddByok` goes
  // out.
  expect(await editing.save()).toBe(false);
  expect(await saving).toBe(true);
  // The first call was the listing. The label is the provider's name, as none was typed.
  expect(calls.slice(1)).toEqual([
    [
      "account.AddByok",
      {
        api_key: "sk-1234567890",
        base_url: GATEWAY.base,
        label: "OpenRouter",
        models: ["a/two", "b/four"],
      },
    ],
  ]);
  expect(told).toEqual(["Added OpenRouter · 2 models"]);

  editing.dispose();
  expect([fields().secret, clock.pending()]).toEqual(["", 0]);
});

test("what is missing or wrong is said before anything is sent", async () => {
  const { editing, clock, calls, told, fields } = startEditing();
  editing.choose(CUSTOM);
  editing.setName("House");
  editing.select(() => ["m"]);
  await editing.save();
  expect(told).toEqual(["Enter the Base URL and API key"]);
  editing.setAddress("http://10.0.0.2/v1");
  editing.onSecret("1234567890");
  // Passes the typing delay, to show that an address without HTTPS isn't asked for its models
  // either.
  await clock.advance(900);
  await editing.save();
  expect(fields().addressError).toBe("Use an HTTPS Base URL");
  expect(calls).toEqual([]);
  editing.setAddress("https://house.example/v1");
  expect(fields().addressError).toBe("");
});

// Each row gives what is changed, how, and what the update then holds beyond or instead of the
// unchanged fields. Removing the assistant's model sends a reset flag in place of
// `assistant_model`, and a name of 80 characters is cut to 64.
test.each<[string, (editing: KeyEditing) => void, object]>([
  ["nothing", () => {}, { assistant_model: "a/one" }],
  [
    "the assistant's model removed",
    (editing) => editing.select(() => ["own/model"]),
    { models: ["own/model"], reset_assistant_model: true },
  ],
  [
    "another key",
    (editing) => editing.onSecret(" 1234567890 "),
    { api_key: "1234567890", assistant_model: "a/one" },
  ],
  [
    "a name far too long",
    (editing) => editing.setName("x".repeat(80)),
    { label: "x".repeat(64), assistant_model: "a/one" },
  ],
])("a stored key with a private address is saved with %s changed", async (_, change, sent) => {
  // The plain HTTP address would be refused if typed, but here it is untouched and not part of the
  // update, so saving works.
  const { editing, calls, told } = startEditing({ ...STORED, base_url: "http://10.0.0.2/v1" });
  change(editing);
  expect(await editing.save()).toBe(true);
  const unchanged = { byok_id: "key_1", label: "Studio", models: STORED.models };
  expect(calls).toEqual([["account.UpdateByok", { ...unchanged, ...sent }]]);
  expect(told).toEqual(["Saved"]);
});

// The first two codes have texts of their own; CONFLICT shows the general one.
test.each([
  ["LIMIT_EXCEEDED", "You can add up to 10 API keys"],
  ["INVALID_ARGUMENT", "Check the Base URL and API key"],
  ["CONFLICT", "Couldn’t save. Try again."],
])("a save refused with %s leaves the fields", async (code, text) => {
  const { editing, told, fields, answerWith } = startEditing(STORED);
  editing.onSecret("12345678");
  answerWith(async () => Promise.reject(new ApiError(code, "", 400)));
  expect(await editing.save()).toBe(false);
  expect(told).toEqual([text]);
  // `busy` has to be false again, or the user could not retry with the key that is still in the
  // field.
  expect(fields()).toMatchObject({ secret: "12345678", busy: false });
});
