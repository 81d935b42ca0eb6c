import { describe, expect, it, test, vi } from "vitest";
import { ApiError, NetworkError } from "@/core/api/errors";
import type { SessionImport } from "@/core/contract/sessionImport";
import { setLocale } from "@/i18n/locale";
import {
  checkCshare,
  cshareErrorFailure,
  failedImport,
  type ImportPorts,
  importCshare,
  MAX_CSHARE_BYTES,
} from "./importPackage";

const file = { uri: "file:a", name: "Chat.CShare", size: 3 };
const done: SessionImport = { status: "succeeded", session_id: "ses_a", message_count: 4 };
const ENDED = "The import didn’t finish";

/** A port on which all goes well; the log tells what was asked of it. */
function portOf(parts: Partial<ImportPorts> = {}) {
  const log: string[] = [];
  const ports: ImportPorts = {
    read: async () => ({ body: new Uint8Array(3), size: 3 }),
    sha256: async () => "digest",
    create: async ({ byte_size, sha256 }) => {
      log.push(`create ${byte_size} ${sha256}`);
      return { import_id: "imp", upload_url: "to" };
    },
    put: async () => 200,
    commit: async () => done,
    get: async () => done,
    sleep: async (ms) => void log.push(`sleep ${ms}`),
    aborted: () => false,
    stage: (stage) => void log.push(stage),
    ...parts,
  };
  return { ports, log };
}

test("a package is sent, and asked for until it has become a session", async () => {
  const states = ["pending_upload", "processing"].map((status) => ({ status }));
  const get = vi.fn(async () => states.pop() ?? done);
  const { ports, log } = portOf({ commit: async () => ({ status: "processing" }), get });
  expect(await importCshare(ports, file)).toEqual({
    ok: true,
    sessionId: "ses_a",
    messageCount: 4,
  });
  const waits = Array(3).fill("sleep 1500");
  expect(log).toEqual(["hashing", "create 3 digest", "uploading", "processing", ...waits]);
});

test("whoever has left is no longer waited for", async () => {
  const get = vi.fn();
  const commit = async () => ({ status: "processing" });
  const { ports } = portOf({ commit, get, aborted: () => true });
  const result = await importCshare(ports, file);
  expect(result).toMatchObject({ ok: false, key: expect.stringContaining("You left the page") });
  expect(get).not.toHaveBeenCalled();
});

describe("a file is refused before it is sent", () => {
  it.each([
    [{ name: "a.cshare" }, undefined],
    [{ name: "a.cshare", size: MAX_CSHARE_BYTES }, undefined],
    [{ name: "a.cshare", size: MAX_CSHARE_BYTES + 1 }, "too large"],
    [{ name: "a.cshare", size: 0 }, "empty"],
    [{ name: "a.cshare.zip", size: 0 }, "Only .cshare"],
  ])("%j: %s", (picked, text) => {
    expect(checkCshare(picked)?.key ?? "").toContain(text ?? "");
    expect(checkCshare(picked) === undefined).toBe(text === undefined);
  });

  it("also if only reading it tells", async () => {
    const { ports, log } = portOf({ read: async () => ({ body: new Uint8Array(), size: 0 }) });
    const result = await importCshare(ports, { uri: "", name: "a.cshare" });
    expect(result).toEqual({ ok: false, key: "The file is empty" });
    expect(log).toEqual(["hashing"]);
  });
});

test("an upload that was refused isn't committed", async () => {
  const commit = vi.fn();
  const { ports } = portOf({ put: async () => 503, commit });
  expect(await importCshare(ports, file)).toMatchObject({ ok: false, vars: { status: 503 } });
  expect(commit).not.toHaveBeenCalled();
});

const apiError = (code: string, details?: Record<string, unknown>) =>
  new ApiError(code, "上游的话", 400, { code, message: "上游的话", details });

describe("a failure is told by what is known of it", () => {
  const earlier = { reason: "already_imported", session_id: "ses_b" };
  it.each([
    [new NetworkError(), { key: expect.stringContaining(ENDED) }],
    [new Error("No room"), { key: "Import failed: {msg}", vars: { msg: "No room" } }],
    [new Error(""), { key: "Import failed. Try again" }],
    [apiError("LIMIT_EXCEEDED"), { key: expect.stringContaining("{n}"), vars: { n: 7 } }],
    [
      apiError("CONFLICT", earlier),
      { key: "This session was already imported", sessionId: "ses_b" },
    ],
    [
      apiError("CONFLICT", { reason: "already_imported", session_id: "" }),
      { key: "This session was already imported" },
    ],
    [
      apiError("INTERNAL", { reason: "constructor" }),
      { key: "Import failed: {msg}", vars: { msg: expect.not.stringMatching(/\p{sc=Han}/u) } },
    ],
  ])("%s", (error, failure) => {
    expect(cshareErrorFailure(error, 7)).toEqual(failure);
  });

  it("in a record too, in the reader’s language", () => {
    const error = { code: "INTERNAL", message: "上游的话" } as const;
    expect(failedImport({ status: "succeeded" })).toEqual({ key: "Import failed. Try again" });
    expect(failedImport({ status: "failed", error: { details: { reason: "busy" } } }).key).toMatch(
      /^Too many/,
    );
    expect(failedImport({ status: "failed", error }).vars?.msg).not.toBe("上游的话");
    setLocale("zh-CN");
    expect(failedImport({ status: "failed", error }).vars?.msg).toBe("上游的话");
    setLocale("en");
  });
});
