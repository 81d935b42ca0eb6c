/*
 * Runs whole uploads against a service held in memory and checks the bytes, calls and progress
 * that come out. `start` supplies the ports together with their records, and a test replaces
 * single ports to bring about a refusal or a failure. The entries come from pickDocs, so names and
 * times pass through the real rules before runUpload packs them. The results are read back with
 * the system's gzip and tar, which the machine must therefore have.
 */
import { execFileSync } from "node:child_process";
import { createHash, randomBytes } from "node:crypto";
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import type { PickedFile } from "@/services/pickedFile";
import { UPLOAD_CHUNK } from "./chunker";
import { gzipStoredBytes, StoredGzip } from "./gzip";
import { pickDocs } from "./pickRules";
import { runUpload, type UploadPorts, type UploadProgress } from "./runUpload";
import { tarBytes } from "./tar";

const DAY_SEC = 1_772_323_200;

const picked = (name: string, size: number, lastModified = DAY_SEC * 1000): PickedFile => ({
  uri: name,
  name,
  type: "",
  size,
  lastModified,
});

/** A service in memory. Each file's bytes are found under its name. */
function start(contents: Readonly<Record<string, Uint8Array>>, ports: Partial<UploadPorts> = {}) {
  const calls: unknown[] = [];
  const parts: Uint8Array[] = [];
  const progress: UploadProgress[] = [];
  let open = 0;
  // The given ports are spread in last, so an override also replaces the recording: with its own
  // `put`, nothing lands in `parts`.
  const all: UploadPorts = {
    createProject: async () => "prj_new",
    begin: async (request) => {
      calls.push(["begin", request]);
      return { upload_id: "upl" };
    },
    partOf: async (bytes) => bytes,
    put: async (part) => {
      // Its memory takes the next part.
      parts.push(part.slice());
      return 200;
    },
    sha256: async (part) => createHash("sha256").update(part).digest("hex"),
    commit: async (request) => calls.push(["commit", request]),
    attach: async (...given) => calls.push(["attach", ...given]),
    untilThere: async () => {},
    read: async (uri) => {
      const bytes = contents[uri];
      // packFile turns this failure into the "changed" error, so a name without contents plays a
      // removed file.
      if (!bytes) throw new Error("gone");
      open += 1;
      return {
        size: bytes.length,
        read: async (from, to) => bytes.subarray(from, to),
        close: () => {
          open -= 1;
        },
      };
    },
    breathe: async () => {},
    aborted: () => false,
    progress: (now) => progress.push(now),
    ...ports,
  };
  // `openFiles` is a function because a plain number would stay at the count of this moment.
  return { ports: all, calls, parts, progress, openFiles: () => open };
}

function inFolder(work: (folder: string) => void) {
  const folder = mkdtempSync(join(tmpdir(), "archive-"));
  try {
    work(folder);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

test("the system's own gzip and tar read back every byte, name, mode and time", async () => {
  // Each "春" takes 3 UTF-8 bytes, so 40 of them pass the 100-byte limit and the two names differ
  // only in a part that is cut off. After ".txt" there is room for 96 / 3 = 32, and for 30 once "
  // (2)" takes 4 more bytes.
  const long = "春".repeat(40);
  // The sizes try the padding: none after 0 or 512 bytes, 509 zeros after 3 and 324 after 700. The
  // video is longer than one part, so its bytes cross from the first into the second.
  const contents: Record<string, Uint8Array> = {
    "empty.txt": new Uint8Array(),
    "block.bin": randomBytes(512),
    [`${long}一.txt`]: randomBytes(3),
    [`${long}二.txt`]: randomBytes(700),
    "video.mp4": randomBytes(UPLOAD_CHUNK + 12_345),
    "Last.txt": randomBytes(1),
  };
  // Each file gets a second of its own, so a time written to the wrong file would show.
  const files = Object.entries(contents).map(([name, { length }], index) =>
    picked(name, length, (DAY_SEC + index) * 1000),
  );
  const { included } = pickDocs(files);
  const { ports, parts, calls, progress, openFiles } = start(contents);
  expect(await runUpload(ports, { files: included, name: "trip" })).toEqual({
    uploadId: "upl",
    projectId: "prj_new",
  });

  const archive = Buffer.concat(parts);
  expect(parts.map(({ length }) => length)).toEqual([UPLOAD_CHUNK, archive.length - UPLOAD_CHUNK]);
  // The size is announced in `begin` before anything is packed, so the calculation has to match
  // the real archive to the byte.
  expect(archive.length).toBe(gzipStoredBytes(tarBytes(included)));
  const chunks = parts.map((part, index) => ({
    index,
    size: part.length,
    sha256: createHash("sha256").update(part).digest("hex"),
  }));
  const begun = { project_id: "prj_new", dest_dir: "trip", archive_bytes: archive.length };
  expect(calls).toEqual([
    ["begin", { ...begun, chunk_count: 2 }],
    ["commit", { upload_id: "upl", chunks }],
    ["attach", "prj_new", "upl", "trip"],
  ]);
  // `sent` grows only once a part is accepted, so the two parts give one report each between the
  // changes of step.
  expect(progress.map(({ step, sent }) => [step, sent])).toEqual([
    [0, 0],
    [1, 0],
    [1, UPLOAD_CHUNK],
    [1, archive.length],
    [2, archive.length],
  ]);
  expect(openFiles()).toBe(0);

  inFolder((folder) => {
    writeFileSync(join(folder, "all.tar.gz"), archive);
    execFileSync("gzip", ["-t", "all.tar.gz"], { cwd: folder });
    // With -p, tar restores the stored mode without applying the umask, which the check of 0o644
    // below relies on.
    execFileSync("tar", ["-xpf", "all.tar.gz"], { cwd: folder });
    // The archive has to go before the folder is listed, or it would count as one of the files.
    rmSync(join(folder, "all.tar.gz"));
    const names = readdirSync(folder);
    expect(names).toHaveLength(files.length);
    expect(names.filter((name) => name.startsWith("春")).sort()).toEqual([
      `${"春".repeat(30)} (2).txt`,
      `${"春".repeat(32)}.txt`,
    ]);
    for (const [index, { uri }] of included.entries()) {
      const bytes = contents[uri] as Uint8Array;
      // Files are found by their bytes, since the long names were changed on the way. This works
      // because no two contents are of the same length.
      const name = names.find((one) => readFileSync(join(folder, one)).equals(bytes));
      expect(name, uri).toBeDefined();
      const { mode, mtimeMs } = statSync(join(folder, name ?? ""));
      expect([mode & 0o777, mtimeMs / 1000], uri).toEqual([0o644, DAY_SEC + index]);
    }
  });
});

// A stored deflate block holds at most 0xffff bytes, so these sizes give no data, a single byte,
// one full block, two full ones, and one byte beyond.
test.each([0, 1, 0xffff, 2 * 0xffff, 2 * 0xffff + 1])(
  "gzip reads a stream of %i bytes, however they were fed",
  async (raw) => {
    const bytes = randomBytes(raw);
    const pack = async (step: number) => {
      const pieces: Uint8Array[] = [];
      const gzip = new StoredGzip(raw, async (piece) => void pieces.push(piece.slice()));
      await gzip.start();
      for (let at = 0; at < raw; at += step) await gzip.write(bytes.subarray(at, at + step));
      await gzip.end();
      return Buffer.concat(pieces);
    };
    const stream = await pack(raw || 1);
    expect(stream.length).toBe(gzipStoredBytes(raw));
    // 7001 doesn't divide 0xffff, so some writes run across the end of a block: the tenth covers
    // bytes 63,009 to 70,009. The output must not depend on that.
    expect(stream.equals(await pack(7001))).toBe(true);
    expect(execFileSync("gzip", ["-dc"], { input: stream }).equals(bytes)).toBe(true);
  },
);

/**
 * "b.txt" alone fills a part, so with the headers and "a.txt" the archive needs a second one,
 * which the first case below can refuse.
 */
const small = { "a.txt": randomBytes(3), "b.txt": randomBytes(UPLOAD_CHUNK) };
const files = pickDocs([picked("a.txt", 3), picked("b.txt", UPLOAD_CHUNK)]).included;

// Each case stops at a different point: at the second part, whose index 1 is reported as 2; right
// after `begin`; and before `begin`, once the project's id is known.
test.each<[string, Partial<UploadPorts>, object, number]>([
  [
    "a refused part is named",
    { put: async (_part, _id, index) => (index === 1 ? 403 : 200) },
    { kind: "chunk", vars: { i: 2, status: 403 } },
    0,
  ],
  [
    "another part size ends it before any part",
    { begin: async () => ({ upload_id: "upl", chunk_size: 8 }) },
    { kind: "chunk_size", vars: { size: 8 } },
    0,
  ],
  [
    "a cancelled upload stops once its project is known",
    { aborted: () => true },
    { kind: "canceled" },
    0,
  ],
])("%s, and nothing is committed", async (_case, ports, failure, sent) => {
  const { ports: all, calls, parts } = start(small, ports);
  await expect(runUpload(all, { files, name: "x" })).rejects.toMatchObject(failure);
  expect(calls.flat()).not.toContain("commit");
  expect(parts).toHaveLength(sent);
});

test("a file that the device can’t copy isn’t called changed", async () => {
  // packFile waits for the device's copy before it opens the file, and gives a failure there its
  // own kind, "copy".
  const { ports } = start(small, { untilThere: () => Promise.reject(new Error("no space left")) });
  const files = pickDocs([picked("a.txt", 3)]).included;
  const upload = runUpload(ports, { files, name: "x", projectId: "prj" });
  await expect(upload).rejects.toMatchObject({ kind: "copy", vars: { name: "a.txt" } });
});

test.each<[string, Uint8Array | undefined, number]>([
  ["grew", randomBytes(4), 3],
  ["is gone", undefined, 3],
])(
  "a file that %s after it was picked is named, and later ones stay unread",
  async (_case, bytes, size) => {
    const contents = { ...small, ...(bytes ? { "notes.md": bytes } : {}) };
    const { ports, openFiles } = start(contents);
    const read: string[] = [];
    // Notes the order of reading and passes the call on, so that the count of open files still
    // holds.
    const reading: UploadPorts["read"] = (uri) => {
      read.push(uri);
      return ports.read(uri);
    };
    const changed = [picked("notes.md", size), picked("a.txt", 3)];
    const upload = runUpload(
      { ...ports, read: reading },
      { files: pickDocs(changed).included, name: "x", projectId: "prj" },
    );
    await expect(upload).rejects.toMatchObject({ kind: "changed", vars: { name: "notes.md" } });
    // The grown file is opened, found to have 4 bytes instead of 3 and closed in `finally`. The
    // missing one never opens. Either way "a.txt" isn't reached.
    expect([read, openFiles()]).toEqual([["notes.md"], 0]);
  },
);
