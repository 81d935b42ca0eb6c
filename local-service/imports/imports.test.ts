/*
 * Drives imports from outside, through the API client and real PUT requests, and looks into the
 * running service where the API doesn't show enough. A shared start gives each test its own
 * service and helpers that announce, upload, commit and wait. The tests cover a package that
 * succeeds, packages that are refused once read, and uploads that are refused at commit.
 */
import { createHash } from "node:crypto";
import { startServedClient } from "@testing/servedClient";
import { expect, test, vi } from "vitest";
import { samplePackage } from "./packagesPage";

const digestOf = (bytes: Buffer) => createHash("sha256").update(bytes).digest("hex");

async function start() {
  // With a pace of 0 the processing time becomes 4000 × 0 = 0 ms, though it still runs from a
  // timer after the commit has answered.
  const { service, api } = await startServedClient({ scenario: "busy", pace: 0 });
  // The digest can be replaced, so that a test can announce something other than what it sends.
  const begin = (bytes: Buffer, sha256 = digestOf(bytes)) =>
    api.call("session.CreateSessionImport", { format: "cshare", byte_size: bytes.length, sha256 });
  const left = async () => (await api.call("session.ListImportOrigins", {})).remaining_today ?? 0;

  /** Imports one of the packages on offer, and says how it ended. */
  async function bring(name: string) {
    const bytes = Buffer.from(samplePackage(name) ?? "");
    const { import_id, upload_url } = await begin(bytes);
    const put = (headers?: Record<string, string>) =>
      fetch(upload_url, { method: "PUT", body: new Uint8Array(bytes), headers });
    // A refused PUT stores nothing and leaves the import pending, so the same address takes the
    // second one.
    expect((await put({ Authorization: "Bearer x" })).status).toBe(400);
    expect((await put()).status).toBe(200);
    expect(await api.call("session.CommitSessionImport", { import_id })).toMatchObject({
      status: "processing",
    });
    // The package is read after the commit, so the status is polled until it is no longer
    // "processing".
    return vi.waitFor(async () => {
      const found = await api.call("session.GetSessionImport", { import_id });
      expect(found.status).not.toBe("processing");
      return found;
    });
  }
  return { service, api, begin, bring, left };
}

test("a package becomes a session with its messages, once", async () => {
  const { service, bring, begin, left } = await start();
  const before = await left();
  const { session_id = "", message_count } = await bring("wind-chimes.cshare");
  const { log, record } = service.sessions.get("usr_mara", session_id);
  expect(record).toMatchObject({ title: "Wind chimes that keep quiet at night", state: "idle" });
  // The sample holds four messages, two from each role; the log and the reported count must agree.
  expect([log.countMessages(1), message_count]).toEqual([4, 4]);
  expect(await left()).toBe(before - 1);
  // The same bytes give the same digest, which is how the earlier import is recognised, before
  // anything is uploaded.
  const again = begin(Buffer.from(samplePackage("wind-chimes.cshare") ?? ""));
  const details = { reason: "already_imported", session_id };
  await expect(again).rejects.toMatchObject({ body: { details } });
});

// These are announced with the digest of their own flawed bytes, so upload and commit succeed and
// the refusal comes from reading the package.
test.each([
  ["damaged.cshare", "cshare_corrupt"],
  ["newer-version.cshare", "unsupported_version"],
  ["unknown-source.cshare", "unsupported_source"],
])("%s is refused: %s", async (name, reason) => {
  const { bring } = await start();
  expect(await bring(name)).toMatchObject({ status: "failed", error: { details: { reason } } });
});

test("what arrives must be what was announced, and the day has its limit", async () => {
  const { service, api, begin } = await start();
  const sent = async (announced: Buffer, sha256?: string, bytes?: Buffer) => {
    const { import_id, upload_url } = await begin(announced, sha256);
    if (bytes) await fetch(upload_url, { method: "PUT", body: new Uint8Array(bytes) });
    return api.call("session.CommitSessionImport", { import_id });
  };
  const refusal = (reason: string) => ({ body: { details: { reason } } });
  // Both are three bytes long, so sending one for the other passes the size check and fails on the
  // digest alone.
  const [one, other] = [Buffer.from("one"), Buffer.from("two")];
  await expect(sent(one)).rejects.toMatchObject(refusal("not_uploaded"));
  await expect(sent(one, undefined, Buffer.from("o"))).rejects.toMatchObject(
    refusal("size_mismatch"),
  );
  await expect(sent(one, undefined, other)).rejects.toMatchObject(refusal("sha256_mismatch"));
  service.imports.dailyLimit = 0;
  await expect(begin(one)).rejects.toMatchObject({ code: "LIMIT_EXCEEDED" });
});
