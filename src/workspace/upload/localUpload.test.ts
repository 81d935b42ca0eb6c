import { createHash, randomBytes, randomUUID } from "node:crypto";
import { createClock } from "@testing/clock";
import { startServedClient } from "@testing/servedClient";
import { expect, test, vi } from "vitest";
import { TransferLost, UploadAborted } from "@/common/files/transfer";
import { clientUntil } from "@/services/clientUntil";
import type { PickedFile } from "@/services/pickedFile";
import { isUnreached } from "@/services/waitingLoads";
import { UPLOAD_CHUNK } from "./chunker";
import { LocalUpload } from "./localUpload";

const picked = (name: string, size = 5): PickedFile => ({ uri: name, name, type: "", size });

/** Bytes are packed and hashed in real time, which a busy machine takes longer for. */
const soon = (look: () => void) => vi.waitFor(look, { timeout: 20_000 });

/**
 * A sheet's upload on the local service. Every file holds the same bytes, five if not said, but for one
 * named "empty"; and one named "gone" can't be read.
 */
async function start(projectId?: string, size = 5) {
  const { service, api } = await startServedClient({ scenario: "busy" });
  const bytes = randomBytes(size);
  let openFiles = 0;
  let losses = 0;
  let signedOut = false;
  const feed = { putProject: vi.fn(), refresh: vi.fn(async () => {}) };
  const picks: PickedFile[][] = [];
  const tellFailure = vi.fn();
  const left: string[] = [];
  let inFront = Promise.resolve();
  const clock = createClock();
  const reach = async <T>(ask: () => Promise<T>): Promise<T> => {
    try {
      return await ask();
    } catch (error) {
      if (isUnreached(error)) return reach(ask);
      throw error;
    }
  };
  const upload = new LocalUpload(
    {
      api: clientUntil(() => signedOut, api),
      scheduler: clock.scheduler,
      feed,
      workspaceId: async () => "wsp_mara",
      randomId: randomUUID,
      pickFiles: async () => picks.shift() ?? [],
      pickPhotos: async () => [],
      letGo: (uri) => {
        left.push(uri);
      },
      partOf: async (bytes) => bytes,
      put: async (to, part, signal) => {
        const body = new Uint8Array(part);
        const lost = () => {
          if (signal.aborted) throw new UploadAborted();
          losses += 1;
          throw new TransferLost();
        };
        return (await fetch(to, { method: "PUT", body, signal }).catch(lost)).status;
      },
      inFront: () => inFront,
      reach,
      tellFailure,
      sha256: async (part) => createHash("sha256").update(part).digest("hex"),
      read: async (uri) => {
        if (uri === "gone") throw new Error("gone");
        const content = uri === "empty" ? bytes.subarray(0, 0) : bytes;
        openFiles += 1;
        return {
          size: content.length,
          read: async (from, to) => content.subarray(from, to),
          close: () => {
            openFiles -= 1;
          },
        };
      },
      breather: () => async () => {},
    },
    projectId,
  );
  const before = service.projects.ownedBy("usr_mara").length;
  return {
    api,
    clock,
    service,
    upload,
    feed,
    tellFailure,
    bytes,
    state: upload.store.getState,
    close: upload.open(),
    openFiles: () => openFiles,
    /** The files whose copies were deleted. */
    left,
    losses: () => losses,
    signOut: () => {
      signedOut = true;
    },
    /** Gives the way back. */
    leaveApp: () => {
      let back = () => {};
      inFront = new Promise((resolve) => {
        back = resolve;
      });
      return back;
    },
    /** Chooses these files and waits for the attempt's end. */
    pick: async (...files: PickedFile[]) => {
      picks.push(files);
      await upload.pick();
    },
    stage: (stage: string) => soon(() => expect(upload.store.getState().stage).toBe(stage)),
    /** What has become of the projects that were made since. */
    made: () =>
      service.projects
        .ownedBy("usr_mara")
        .slice(before)
        .map(({ state }) => (state === "deleted" ? "deleted" : "kept")),
  };
}

test("the picked files stand in a new project, which the lists then show", async () => {
  const { service, state, pick, made, bytes, feed, close } = await start();
  await pick(picked("pond.txt"), picked("server.key"));
  expect(state()).toMatchObject({ stage: "done", name: "pond", progress: { step: 2, files: 1 } });
  const { projectId = "" } = state().result ?? {};
  expect(feed.putProject).toHaveBeenCalledWith(expect.objectContaining({ project_id: projectId }));
  const { files } = service.projects.get("usr_mara", projectId);
  await soon(() => expect(files.read("pond/pond.txt").equals(bytes)).toBe(true));
  close();
  expect(made()).toEqual(["kept"]);
});

test.each([
  ["a refused part", { status: 500 }, { kind: "chunk", vars: { i: 1, status: 500 } }],
  ["a connection lost again and again", { cut: true, times: 4 }, { name: "NetworkError" }],
])("after %s a retry ends with one project", async (_case, trouble, error) => {
  const { service, upload, state, pick, made, stage, left } = await start();
  service.trouble.call({ operation: "storage.Part1", ...trouble });
  await pick(picked("a"));
  expect(state()).toMatchObject({ stage: "fail", error });
  expect(left).toEqual([]);
  upload.retry();
  await stage("done");
  expect(made()).toEqual(["kept"]);
  await soon(() => expect(left).toEqual(["a"]));
});

test("a part whose connection was lost goes again, but not before the app is in front", async () => {
  const { api, service, pick, leaveApp, losses, state } = await start();
  const calls = vi.spyOn(api, "call");
  const addresses = () => calls.mock.calls.filter(([id]) => id === "upload.ChunkURL").length;
  const comeBack = leaveApp();
  service.trouble.call({ operation: "storage.Part1", cut: true, times: 3 });
  const attempt = pick(picked("a"));
  await soon(() => expect(losses()).toBe(1));
  expect(addresses()).toBe(1);
  comeBack();
  await attempt;
  expect([state().stage, addresses()]).toEqual(["done", 4]);
});

test("a lost reply to the project's creation makes no second one", async () => {
  const { service, upload, state, pick, made, stage } = await start();
  const operation = "project.CreateProject";
  service.trouble.call({ operation, cut: true, afterEffect: true, times: 3 });
  await pick(picked("a"));
  expect(state().stage).toBe("fail");
  upload.retry();
  await stage("done");
  expect(made()).toEqual(["kept"]);
});

test("a cancelled upload leaves no project, and the next one makes its own", async () => {
  const { service, upload, pick, made, stage, feed } = await start();
  service.trouble.call({ operation: "storage.Part1", hold: true });
  const first = pick(picked("a"));
  await soon(() => expect(upload.store.getState().progress?.step).toBe(1));
  upload.cancel();
  // The service may take its time with what it was asked.
  expect(upload.store.getState().ending).toBe(true);
  await first;
  await stage("cancel");
  await soon(() => expect(made()).toEqual(["deleted"]));
  await soon(() => expect(feed.refresh).toHaveBeenCalled());
  service.trouble.clear();
  await pick(picked("b"));
  await stage("done");
  expect(made()).toEqual(["deleted", "kept"]);
});

test.each(["storage.Part1", "project.CreateProject"])(
  "closing the sheet during %s leaves no project",
  async (operation) => {
    const { service, pick, made, close, state } = await start();
    service.trouble.call({ operation, hold: true, afterEffect: true });
    const attempt = pick(picked("a"));
    await soon(() => expect(made()).toEqual(["kept"]));
    if (operation === "storage.Part1") {
      await soon(() => expect(state().progress?.step).toBe(1));
    }
    close();
    service.trouble.clear();
    await attempt;
    await soon(() => expect(made()).toEqual(["deleted"]));
  },
);

test("a part that never gets an answer goes again", async () => {
  const { clock, service, pick, state } = await start();
  service.trouble.call({ operation: "storage.Part1", hold: true });
  const attempt = pick(picked("a"));
  await soon(() => expect(service.trouble.holding).toBe(1));
  await clock.advance(15 * 60_000);
  await attempt;
  expect(state().stage).toBe("done");
});

const COMMIT = { operation: "upload.Commit", hold: true };
const UNKNOWN = { operation: "upload.Commit", code: "INTERNAL", afterEffect: true };

test.each([
  ["goes on", COMMIT, "kept", 0],
  [
    "deletes the project if it is refused",
    { ...COMMIT, status: 409, code: "CONFLICT" },
    "deleted",
    1,
  ],
  ["goes on after a lost connection", { ...COMMIT, cut: true, afterEffect: true }, "kept", 0],
  ["keeps the project if nobody knows its end", { ...COMMIT, ...UNKNOWN }, "kept", 1],
])("an import whose sheet is closed %s", async (_case, trouble, end, told) => {
  const { service, pick, made, close, feed, tellFailure } = await start();
  service.trouble.call(trouble);
  if ("cut" in trouble) service.trouble.call({ ...trouble, hold: false, times: 5 });
  const attempt = pick(picked("a"));
  await soon(() => expect(service.trouble.holding).toBe(1));
  close();
  service.trouble.release();
  await attempt;
  await soon(() => expect(made()).toEqual([end]));
  expect(feed.putProject).toHaveBeenCalledTimes(end === "kept" ? 1 : 0);
  expect(tellFailure).toHaveBeenCalledTimes(told);
});

test("what may have been imported stays when the sheet is closed", async () => {
  const { service, upload, pick, close, state, stage, feed, made } = await start();
  service.trouble.call(UNKNOWN);
  await pick(picked("a"));
  expect(state().stage).toBe("fail");
  service.trouble.call({ operation: "storage.Part1", status: 500 });
  upload.retry();
  await stage("fail");
  close();
  // It isn't deleted, but listed.
  expect(feed.putProject).toHaveBeenCalledOnce();
  expect(made()).toEqual(["kept"]);
});

test("other files don't land in the project whose creation got no reply", async () => {
  const { service, pick, state, stage } = await start();
  const operation = "project.CreateProject";
  service.trouble.call({ operation, cut: true, afterEffect: true, times: 3 });
  await pick(picked("roses.txt"));
  expect(state().stage).toBe("fail");
  await pick(picked("frogs.txt"));
  await stage("done");
  const { record } = service.projects.get("usr_mara", state().result?.projectId ?? "");
  expect(record.name).toBe("frogs");
});

test("a file that is being sent is closed when its user signs out", async () => {
  const { api, service, pick, close, signOut, openFiles } = await start(undefined, UPLOAD_CHUNK);
  const calls = vi.spyOn(api, "call");
  service.trouble.call({ operation: "upload.ChunkURL", hold: true });
  void pick(picked("a", UPLOAD_CHUNK));
  await soon(() => expect(calls.mock.lastCall?.[0]).toBe("upload.ChunkURL"));
  expect(openFiles()).toBe(1);
  signOut();
  close();
  await soon(() => expect(openFiles()).toBe(0));
});

test("a project that was there already stays, whatever becomes of the upload", async () => {
  const { service, pick, close, made } = await start("prj_garden");
  service.trouble.call({ operation: "storage.Part1", status: 500 });
  await pick(picked("a"));
  close();
  expect(made()).toEqual([]);
  expect(service.projects.get("usr_mara", "prj_garden").record.state).toBe("published");
});

test("files that can't be uploaded say why and start nothing", async () => {
  const { state, pick, made } = await start();
  await pick();
  expect(state()).toEqual({ stage: "pick", name: "" });
  const sizeless = (name: string) => ({ ...picked(name), size: undefined });
  await pick(sizeless("empty"), sizeless("gone"));
  expect(state()).toMatchObject({ stage: "pick", problem: { vars: { name: "gone" } } });
  expect(made()).toEqual([]);
});

test("an empty file goes along, though its picker named no size", async () => {
  const { service, state, pick, openFiles } = await start();
  await pick({ ...picked("empty"), size: undefined }, picked("a"));
  expect([state().stage, openFiles()]).toEqual(["done", 0]);
  const { files } = service.projects.get("usr_mara", state().result?.projectId ?? "");
  await soon(() => expect(files.read(`${state().name}/empty`)).toHaveLength(0));
});
