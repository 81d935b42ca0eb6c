/*
 * Measures what uploading costs: the time until a large file has arrived, the longest task on the
 * page's main thread meanwhile, and the memory held while a part is on its way. The first two
 * drive the app in a browser and compare it with a bare run that sends the same number of bytes to
 * the same storage. Both go through `withFile`, which does one unmeasured round before the real
 * one. The memory figure needs no page: it calls `runUpload` in this process with stubs for the
 * service and the disk.
 */
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { mara } from "@local-service/accounts/people";
import type { LocalService } from "@local-service/localService";
import type { FileChooser, Page } from "@playwright/test";
import { runUpload } from "@/workspace/upload/runUpload";
import { withApp } from "./appPage";
import type { Figure } from "./figure";
import { tasksDuring } from "./mainThread";
import { openPicker, type Race, sendBare, timeRace, withLargeFile } from "./sentFile";

const MIB = 1024 * 1024;
const PART = 16 * MIB;
const FILE_BYTES = 100 * MIB;
const BARE = "its pieces of 16 MiB only read, hashed and sent";

function withFile<T>(measure: (page: Page, race: Race) => Promise<T>): Promise<T> {
  return withLargeFile("film.bin", FILE_BYTES, (path) =>
    withApp([{ title: "A session", events: 10 }], async ({ page, service }) => {
      page.setDefaultTimeout(180_000);
      // Listens before anything is sent, so that the first upload's request can't be missed. The
      // promise settles once, and later bare runs reuse its address.
      const seen = page.waitForRequest(/\/storage\//);
      const race = raceOn(page, service, path, () => seen.then((request) => request.url()));
      // The first only warms up, and tells where the parts go.
      await race.open();
      await race.send();
      await race.settle();
      await race.bare();
      return measure(page, race);
    }),
  );
}

function raceOn(
  page: Page,
  service: LocalService,
  path: string,
  address: () => Promise<string>,
): Race {
  const origin = new URL(page.url()).origin;
  // Set by `open` and used by `send`, so a send without an open before it chooses no file.
  let chooser: FileChooser | undefined;
  return {
    async open() {
      await page.goto(`${origin}/new-project`);
      chooser = await openPicker(page, "Upload a folder");
    },
    async send() {
      await chooser?.setFiles(path);
      await page
        .getByText(/^Checking and importing|^checksums match/)
        .first()
        .waitFor();
    },
    async settle() {
      await page.getByRole("button", { name: "Set up environment" }).waitFor();
    },
    async bare() {
      // 100 MiB in pieces of 16 MiB make 6.25, so there are 7 parts, the last of 4 MiB.
      const parts = Math.ceil(FILE_BYTES / PART);
      const announced = { bytes: FILE_BYTES, parts };
      const upload = service.uploads.begin(mara.user_id, "", "", announced);
      const storage = `${new URL(await address()).origin}/storage/${upload.record.upload_id}`;
      const urls = Array.from(
        { length: parts },
        (_, index) => `${storage}/${index}?key=${upload.writeKey}`,
      );
      await sendBare(page, path, urls, PART);
      upload.parts.clear();
    },
  };
}

const uploading: Figure = {
  name: "a file of 100 MiB, from the choice until it has arrived",
  baseline: BARE,
  unit: "ms",
  mostTimes: 1.5,
  measure: () => withFile((_page, race) => timeRace(race)),
};

/** Shorter tasks than this aren't felt. */
const UNFELT_MS = 50;

const halting: Figure = {
  name: "the longest that the screen stands still meanwhile",
  baseline: `${BARE}, or ${UNFELT_MS} ms if that is more`,
  unit: "ms",
  mostTimes: 1,
  measure: () =>
    withFile(async (page, { open, send, bare, settle }) => {
      // Loading the page stays out of the measured span, and settling lets the upload finish
      // before the bare run starts.
      await open();
      const value = Math.max(...(await tasksDuring(page, send)));
      await settle();
      // If no bare task takes longer than 30 ms the baseline is 50; with one of 80 ms it is 80.
      const baseline = Math.max(UNFELT_MS, ...(await tasksDuring(page, bare)));
      return { value, baseline };
    }),
};

/** What is held at most while a part is on its way, beyond what there was before. */
async function heldFor(bytes: number): Promise<number> {
  setFlagsFromString("--expose-gc");
  // The flag only affects contexts made after it is set, so `gc` is fetched from a new one.
  const collect: () => void = runInNewContext("gc");
  const held = async () => {
    collect();
    // What was found then is given back a little later.
    await new Promise((resolve) => setTimeout(resolve, 20));
    collect();
    // The bytes of typed arrays lie outside V8's heap, so `heapUsed` alone would miss the parts.
    const { heapUsed, arrayBuffers } = process.memoryUsage();
    return heapUsed + arrayBuffers;
  };
  const before = await held();
  let most = 0;
  // 400 MiB make 8 files and 50 MiB make one, so `bytes` has to be a multiple of 50 MiB.
  const count = bytes / (50 * MIB);
  const files = Array.from({ length: count }, (_, at) => ({
    path: `${at}`,
    uri: "",
    size: 50 * MIB,
    mtimeSec: 0,
  }));
  await runUpload(
    {
      createProject: async () => "",
      begin: async () => ({ upload_id: "" }),
      partOf: async (bytes) => bytes,
      put: async () => {
        // Measured inside `put`, while `runUpload` still waits for the reply and holds whatever it
        // needs until then.
        most = Math.max(most, (await held()) - before);
        return 200;
      },
      sha256: async () => "",
      commit: async () => {},
      attach: async () => {},
      untilThere: async () => {},
      read: async () => ({
        size: 50 * MIB,
        read: async (start, end) => new Uint8Array(end - start),
        close() {},
      }),
      breathe: async () => {},
      aborted: () => false,
      progress() {},
    },
    { files, name: "film" },
  );
  return most / MIB;
}

const holding: Figure = {
  name: "memory held while a part of 400 MiB is on its way",
  baseline: "of 50 MiB",
  unit: "MiB",
  mostTimes: 1.2,
  measure: async () => ({ baseline: await heldFor(50 * MIB), value: await heldFor(400 * MIB) }),
};

export const uploadFigures: readonly Figure[] = [holding, uploading, halting];
