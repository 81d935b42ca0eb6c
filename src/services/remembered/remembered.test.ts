/*
 * Covers what the app remembers for a user, which is appearance, the new-session draft and the
 * new-session choices, through the modules' public functions over an in-memory storage. Failures
 * and delays are made by spreading that storage and replacing a single method, so everything else
 * keeps working on the same data. Many checks look twice, at what the module returns and at the
 * raw record under its key, because a store can show a value that it never saved. Keys are spelled
 * out as literals, so renaming one in the code fails here.
 */
import { createMemoryStorage } from "@testing/memoryStorage";
import { describe, expect, test, vi } from "vitest";
import type { KvStorage } from "@/core/ports";
import { loadStartupAppearance, saveAppearancePrefs } from "./appearance";
import { createNewSessionDraft, draftToCreateFields } from "./newSessionDraft";
import {
  type NewSessionPrefsPatch,
  newSessionPrefsFor,
  parseNewSessionPrefs,
} from "./newSessionPrefs";

/** A store whose reads wait until the test lets them go. */
function heldReads(storage: KvStorage) {
  const waiting: (() => void)[] = [];
  // Each read waits before it touches the real storage, so it returns what is stored at release,
  // not at the call. `release` empties the list and frees only the reads already waiting; later
  // ones wait for another release.
  return {
    storage: {
      ...storage,
      async get<T>(namespace: string, key: string) {
        await new Promise<void>((resolve) => waiting.push(resolve));
        return storage.get<T>(namespace, key);
      },
    },
    release: () => {
      for (const go of waiting.splice(0)) go();
    },
  };
}

describe("the appearance", () => {
  test("survives a bad record field by field, and two choices made at once", async () => {
    const storage = createMemoryStorage();
    expect(await loadStartupAppearance(storage)).toEqual({ theme: {} });
    const bad = { locale: "fr", family: "iris", mode: "dim", extra: 1 };
    await storage.set("prefs", "mobile.appearance", bad);
    expect(await loadStartupAppearance(storage)).toEqual({ theme: { family: "iris" } });
    // Neither save waits for the other. If both read the old record and wrote it back whole, one
    // choice would be lost. The invalid locale and mode and the unknown field must also be gone
    // afterwards, while the valid family stays.
    await Promise.all([
      saveAppearancePrefs(storage, { locale: "zh-CN" }),
      saveAppearancePrefs(storage, { mode: "dark" }),
    ]);
    expect(await storage.get("prefs", "mobile.appearance")).toEqual({
      locale: "zh-CN",
      family: "iris",
      mode: "dark",
    });
  });

  test("an unreadable store is none", async () => {
    const broken = { ...createMemoryStorage(), get: () => Promise.reject(new Error("locked")) };
    expect(await loadStartupAppearance(broken)).toEqual({ theme: {} });
  });
});

describe("the new-session draft", () => {
  const keyOf = (user: string) => ["prefs", `wb.newTask.model.${user}`] as const;

  test("stores four fields for its user and shows them again", async () => {
    const storage = createMemoryStorage();
    const draft = createNewSessionDraft(storage);
    // No user is bound yet, so this edit isn't saved, and the `load` that follows resets the draft
    // before reading.
    draft.update({ model: "lost" });
    await draft.load("ada");
    draft.update({ harness: "codex", model: "m1", permission_mode: "full" });
    draft.update({ credential_source: "user_api_key", source_ref: "k1", model: undefined });
    expect(draftToCreateFields(draft.get())).toEqual({
      harness: "codex",
      permission_mode: "full",
      credential_source: "user_api_key",
      byok_key_id: "k1",
    });
    // Unbinding is needed here, since `load` returns early for the user who is already bound. The
    // second load then reads storage, where the credential fields were never written.
    draft.clear();
    expect(draft.get()).toEqual({ harness: "claude_code" });
    await draft.load("ada");
    expect(draft.get()).toEqual({ harness: "codex", permission_mode: "full" });
  });

  test("an edit made while loading wins, and a load that was overtaken changes nothing", async () => {
    const memory = createMemoryStorage();
    await memory.set(...keyOf("ada"), { harness: "codex", model: "old" });
    await memory.set(...keyOf("bob"), { harness: "pi" });
    const { storage, release } = heldReads(memory);
    const draft = createNewSessionDraft(storage);

    // Both reads are already waiting when `release` runs. Binding bob raised the generation from 1
    // to 2, so ada's read finds its own number outdated and drops its result.
    const loads = [draft.load("ada"), draft.load("bob")];
    release();
    await Promise.all(loads);
    expect(draft.get()).toEqual({ harness: "pi" });

    const late = draft.load("ada");
    draft.clear();
    release();
    await late;
    expect(draft.get()).toEqual({ harness: "claude_code" });

    const load = draft.load("ada");
    draft.update({ model: "new" });
    // Loading the same user again returns at once without a new bind, which would have wiped the
    // edit. When the first read ends, the edited draft replaces the stored codex record as a
    // whole, harness included.
    const again = draft.load("ada");
    release();
    await Promise.all([load, again]);
    const edited = { harness: "claude_code", model: "new" };
    expect([draft.get(), await memory.get(...keyOf("ada"))]).toEqual([edited, edited]);
  });
});

describe("the new-session choices", () => {
  // A row is spread into arguments, hence the extra brackets around the stored array. Null
  // survives as a project choice while an empty string counts as nothing. An unknown harness takes
  // its model along, and `ref` or `provider` stays only with a source that uses it.
  test.each([
    [["cloud"], {}],
    [{ host: "", projectId: "" }, {}],
    [{ projectId: null, effort: "extreme" }, { projectId: null }],
    [{ model: { harness: "unknown", model: "m" } }, {}],
    [{ model: { harness: "pi", model: "", size: 3 } }, { model: { harness: "pi" } }],
    [{ source: { source: "gateway_issued", ref: "r" } }, { source: { source: "gateway_issued" } }],
    [
      { source: { source: "user_api_key", provider: "p", ref: "r" } },
      { source: { source: "user_api_key", ref: "r" } },
    ],
  ])("%j reads as %j", (stored, prefs) => {
    expect(parseNewSessionPrefs(stored)).toEqual(prefs);
  });

  test("writes add up, take away what is named without a value, and tell their own user’s listeners", async () => {
    const prefs = newSessionPrefsFor(createMemoryStorage());
    const heard = vi.fn();
    // Subscribed first, so it leaves and throws before `heard` has its turn. `heard` must still be
    // called for that same write.
    const stop = prefs.subscribe("ada", () => {
      stop();
      throw new Error("a broken listener");
    });
    prefs.subscribe("ada", heard);
    const bystander = vi.fn();
    prefs.subscribe("bob", bystander);
    // The three writes for ada queue up, each starting from the result of the one before, so
    // `heard` sees three growing or shrinking records. The write for null returns without storing
    // or telling anything.
    await Promise.all([
      prefs.set("ada", "host", "m1"),
      prefs.set("ada", "effort", "high"),
      prefs.write("ada", { effort: undefined, projectId: null }),
      prefs.write(null, { host: "cloud" }),
    ]);
    const left = { host: "m1", projectId: null };
    expect(await prefs.read("ada")).toEqual(left);
    expect(heard.mock.calls).toEqual([[{ host: "m1" }], [{ host: "m1", effort: "high" }], [left]]);
    expect(bystander).not.toHaveBeenCalled();
  });

  test.each([
    [{ exec_machine_id: "m7" }, "m7"],
    [{}, "cloud"],
  ])("the host of an early version, %j, is taken over", async (old, host) => {
    const storage = createMemoryStorage();
    await storage.set("prefs", "wb.newTask.runWhere.ada", old);
    await storage.set("prefs", "wb.newSession.prefs.ada", { effort: "low" });
    // The read itself moves the old host into the new record, keeping the effort that was there. A
    // record without a machine id stands for the cloud.
    expect(await newSessionPrefsFor(storage).read("ada")).toEqual({ host, effort: "low" });
    expect(await storage.get("prefs", "wb.newSession.prefs.ada")).toEqual({ host, effort: "low" });
  });

  test("a failed write leaves what was stored and tells nobody", async () => {
    const storage = createMemoryStorage();
    const prefs = newSessionPrefsFor({
      ...storage,
      // Only the second host is refused, so the first write leaves a record to compare with. `set`
      // still resolves after the refusal.
      set: (namespace, key, value) =>
        (value as NewSessionPrefsPatch).host === "m2"
          ? Promise.reject(new Error("full"))
          : storage.set(namespace, key, value),
    });
    await prefs.set("ada", "host", "m1");
    const heard = vi.fn();
    prefs.subscribe("ada", heard);
    await prefs.set("ada", "host", "m2");
    expect(await prefs.read("ada")).toEqual({ host: "m1" });
    expect(heard).not.toHaveBeenCalled();
  });
});
