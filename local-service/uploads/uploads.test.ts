import { createHash } from "node:crypto";
import { buffer } from "node:stream/consumers";
import { gzipSync } from "node:zlib";
import { startServedClient } from "@testing/servedClient";
import { pack } from "tar-stream";
import { expect, test, vi } from "vitest";

async function start() {
  const { service, api } = await startServedClient({ scenario: "busy" });
  const project_id = "prj_garden";

  /** Sends the files as one part, and says how the import ended. */
  async function upload(files: Readonly<Record<string, string>>, dest_dir = "photos") {
    const tar = pack();
    for (const [name, content] of Object.entries(files)) tar.entry({ name }, content);
    tar.finalize();
    const archive = gzipSync(await buffer(tar));
    const announced = { archive_bytes: archive.length, chunk_count: 1 };
    const { upload_id } = await api.call("upload.Begin", { project_id, dest_dir, ...announced });
    const part = await api.call("upload.ChunkURL", { upload_id, index: 0 });
    const put = (headers?: Record<string, string>) =>
      fetch(part.url, { method: "PUT", body: new Uint8Array(archive), headers });
    expect((await put({ Authorization: "Bearer x" })).status).toBe(400);
    expect((await put()).status).toBe(200);
    const commit = (sha256: string) =>
      api.call("upload.Commit", {
        upload_id,
        chunks: [{ index: 0, size: archive.length, sha256 }],
      });
    await expect(commit("0".repeat(64))).rejects.toMatchObject({ code: "INVALID_ARGUMENT" });
    await commit(createHash("sha256").update(archive).digest("hex"));
    const source = { kind: "upload", upload_id, path: dest_dir } as const;
    await api.call("project.AttachSource", { project_id, source });
    await vi.waitFor(async () => {
      const { status } = await api.call("upload.Get", { upload_id });
      expect(["processing", "importing"]).not.toContain(status);
    });
    return api.call("upload.Get", { upload_id });
  }
  return { service, upload, project: service.projects.get("usr_mara", project_id) };
}

test("files arrive in their folder with a commit, but for private keys", async () => {
  const { upload, project } = await start();
  const key = "-----BEGIN OPENSSH PRIVATE KEY-----\nabc";
  const { status, report } = await upload({ "pond.txt": "frogs", "a/notes": key });
  expect([status, report]).toEqual([
    "imported",
    {
      included_files: 1,
      included_bytes: 5,
      excluded: [{ path: "photos/a/notes", rule: "private_key_content" }],
    },
  ]);
  expect(project.files.read("photos/pond.txt").toString()).toBe("frogs");
  expect(project.files.list("photos")).toHaveLength(1);
  expect(project.commits.at(-1)).toMatchObject({ title: "Import photos" });
});

test("nothing leaves the project, or passes the limit", async () => {
  const { upload, project, service } = await start();
  const before = project.files.list("");
  await expect(upload({}, "../photos")).rejects.toMatchObject({ code: "INVALID_ARGUMENT" });
  expect(await upload({ "../../secret": "x" })).toMatchObject({ status: "failed" });
  service.uploads.mostBytes = 8;
  expect(await upload({ a: "12345", "deep/b": "123456" })).toMatchObject({
    status: "rejected",
    report: {
      violation: "total_bytes",
      largest_dirs: [
        { path: "photos/deep", bytes: 6, files: 1 },
        { path: "photos", bytes: 5, files: 1 },
      ],
    },
  });
  expect(project.files.list("")).toEqual(before);
});
