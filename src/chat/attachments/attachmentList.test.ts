import { expect, test } from "vitest";
import type { PutOptions } from "@/common/files/transfer";
import { queueEditBlock } from "../composer/queueEditBlock";
import { AttachmentList } from "./attachmentList";
import { isRetryable, sendState } from "./pendingAttachment";
import { restoreBlock } from "./queuedAttachments";
import type { UploadPorts } from "./uploadOne";

const photo = { uri: "four", name: "a.png", type: "image/png" };
const table = { uri: "sixsix", name: "b.csv", type: "text/csv" };
const queued = { kind: "attached_file", ref: "att_old" };

const settled = () => new Promise((resolve) => setImmediate(resolve));

/** A file holds its own address; each PUT waits for the test's answer. */
function start(ports: Partial<UploadPorts> = {}) {
  const puts: (PutOptions & { type: string; answer(status: number): void })[] = [];
  let uploads = 0;
  let ids = 0;
  const list = new AttachmentList(
    "s",
    {
      read: async (uri) => ({ body: new Blob([uri]), size: uri.length }),
      create: async () => ({ upload_url: "up", attachment_id: `att_${++uploads}` }),
      put: (_url, _body, type, options) =>
        new Promise((answer) => puts.push({ ...options, type, answer })),
      ...ports,
    },
    () => `tile_${++ids}`,
  );
  return { list, puts };
}

test("files upload side by side, and a retry is a new upload in the old place", async () => {
  const { list, puts } = start();
  list.add([photo, table]);
  await settled();
  puts[0]?.answer(500);
  puts[1]?.onProgress?.(0.5);
  await settled();
  expect(list.tiles).toMatchObject([{ status: "failed" }, { progress: 0.5 }]);
  expect(sendState(list.tiles)).toEqual({ refs: [], blocked: "uploading" });
  puts[1]?.answer(200);
  await settled();
  expect(sendState(list.tiles)).toEqual({ refs: [], blocked: "failed" });

  list.retry("tile_1");
  await settled();
  puts[2]?.answer(299);
  await settled();
  const bytes = "application/octet-stream";
  expect(puts.map(({ type }) => type)).toEqual(["image/png", bytes, "image/png"]);
  expect(sendState(list.tiles).refs).toEqual([
    {
      kind: "image",
      ref: "att_3",
      name: "a.png",
      size: 4,
      content_type: "image/png",
      previewUrl: "four",
    },
    { kind: "attached_file", ref: "att_2", name: "b.csv", size: 6, content_type: bytes },
  ]);
});

const holding = (size: number) => ({ read: async () => ({ body: new Blob(), size }) });

test.each<[string, boolean, Partial<UploadPorts>]>([
  ["Couldn’t read the file", true, { read: () => Promise.reject(new Error("gone")) }],
  ["The file is empty", false, holding(0)],
  ["Images can be up to 5 MB", false, holding(5 * 1024 * 1024 + 1)],
  ["Too busy", true, { create: () => Promise.reject(new Error("Too busy")) }],
  ["Upload failed. Check your network and try again", true, { put: async () => 0 }],
  ["Upload failed", true, { put: async () => 300 }],
])("%s: worth another try is %s", async (error, retryable, ports) => {
  const { list } = start(ports);
  list.add([photo]);
  await settled();
  expect(list.tiles.map((tile) => [tile.error, isRetryable(tile)])).toEqual([[error, retryable]]);
});

test("an upload that was called off is aborted, and what it still says changes nothing", async () => {
  const { list, puts } = start();
  list.add([photo, table]);
  await settled();
  list.retry("tile_1");
  list.remove("tile_2");
  puts[0]?.onProgress?.(0.9);
  for (const put of puts) put.answer(500);
  await settled();
  expect(puts.map(({ signal }) => signal?.aborted)).toEqual([true, true, false]);
  expect(list.tiles).toEqual([{ id: "tile_1", file: photo, status: "uploading" }]);
});

test("another run of the app has the files again, and says which ones the device no longer has", async () => {
  const before = start();
  before.list.restore([queued]);
  before.list.add([photo]);
  await settled();
  const kept = JSON.parse(JSON.stringify(before.list.kept));

  const { list } = start({ read: () => Promise.reject(new Error("gone")) });
  list.bringBack(kept);
  await settled();
  expect(list.tiles).toMatchObject([
    { status: "ready", ref: queued },
    { status: "failed", file: photo, error: "Couldn’t read the file" },
  ]);
  expect(sendState(list.tiles).blocked).toBe("failed");
});

test("a queued message stays where it is unless all of its attachments find a place", () => {
  const { list } = start();
  list.restore(Array(8).fill(queued));
  const foreign = /can’t be edited on the phone/;
  expect(restoreBlock(list.tiles, [queued, queued])).toBeNull();
  expect(restoreBlock(list.tiles, [queued, queued, queued])).toMatch(/Up to 10/);
  expect(restoreBlock([], [queued, { kind: "file", ref: "src/a.ts" }])).toMatch(foreign);
  expect(restoreBlock([], [{ kind: "image", ref: "" }])).toMatch(foreign);
  expect(queueEditBlock(null, [queued])).toMatch(foreign);
  expect(queueEditBlock(null, [])).toBeNull();
});
