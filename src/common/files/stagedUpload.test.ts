import { expect, test } from "vitest";
import type { ApiClient } from "@/core/api/apiClient";
import type { UploadRequest } from "./attachmentUpload";
import { type StagedUploadPorts, uploadAll } from "./stagedUpload";

const photo = { id: "1", uri: "four", name: "a.png", type: "image/png" };
const memo = { id: "2", uri: "sixsix", name: "b.m4a", type: "audio/mp4" };

/** A file holds its own address; the PUTs are answered with `statuses`, then with 200. */
function storage(...statuses: number[]) {
  const puts: string[] = [];
  const call = async (_id: string, { name }: UploadRequest) => ({
    upload_url: `up/${name}`,
    attachment_id: `att_${name}`,
  });
  const ports: StagedUploadPorts = {
    api: { call } as ApiClient,
    read: async (uri) => ({ body: new Blob([uri]), size: uri.length }),
    async put(url, _body, type) {
      puts.push(`${url} ${type}`);
      return statuses.shift() ?? 200;
    },
  };
  return { ports, puts };
}

test("the attempt after a failure sends only what hasn't arrived", async () => {
  const { ports, puts } = storage(204, 300);
  const cache = new Map();
  const attempt = () => uploadAll(ports, "s", [photo, memo], cache);
  await expect(attempt()).rejects.toMatchObject({ reason: "put_failed", message: "HTTP 300" });
  expect(await attempt()).toEqual([
    { kind: "image", ref: "att_a.png", name: "a.png", size: 4, content_type: "image/png" },
    { kind: "attached_file", ref: "att_b.m4a", name: "b.m4a", size: 6 },
  ]);
  expect(puts).toEqual(["up/a.png image/png", "up/b.m4a audio/mp4", "up/b.m4a audio/mp4"]);
});

test("a file that proves empty is named, and nothing after it goes", async () => {
  const { ports, puts } = storage();
  const attempt = uploadAll(ports, "s", [{ ...photo, uri: "", size: 4 }, memo], new Map());
  await expect(attempt).rejects.toMatchObject({ reason: "empty", message: "a.png" });
  expect(puts).toEqual([]);
});
