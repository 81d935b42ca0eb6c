import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { FileChooser, Page } from "@playwright/test";
import { type Measured, middle } from "./figure";

/** A file of this size on the disk, for as long as `use` takes. */
export async function withLargeFile<T>(
  name: string,
  bytes: number,
  use: (path: string) => Promise<T>,
): Promise<T> {
  const folder = mkdtempSync(join(tmpdir(), "upload-"));
  const path = join(folder, name);
  writeFileSync(path, Buffer.alloc(bytes, name));
  try {
    return await use(path);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

/** Presses the control with this name, and gives the picker that it opens. */
export async function openPicker(page: Page, name: string | RegExp): Promise<FileChooser> {
  const opened = page.waitForEvent("filechooser");
  await page.getByRole("button", { name }).click();
  return opened;
}

/** The least that any upload has to do: reads, hashes and sends a piece of the file to each address. */
export async function sendBare(
  page: Page,
  path: string,
  urls: readonly string[],
  pieceBytes: number,
): Promise<void> {
  const input = await page.evaluateHandle(() => {
    const field = document.createElement("input");
    field.type = "file";
    return field;
  });
  await input.setInputFiles(path);
  await input.evaluate(
    async (field, { urls, size }) => {
      const file = field.files?.[0];
      if (!file) throw new Error("No file");
      for (const [index, url] of urls.entries()) {
        const bytes = await file.slice(index * size, (index + 1) * size).arrayBuffer();
        await crypto.subtle.digest("SHA-256", bytes);
        await fetch(url, { method: "PUT", body: new Blob([bytes]) });
      }
    },
    { urls, size: pieceBytes },
  );
}

const ROUNDS = 3;

/** A way through the app, from a file's choice until all of it has arrived, and the bare way. */
export type Race = {
  /** Opens the app's picker. */
  open(): Promise<void>;
  send(): Promise<void>;
  /** Waits until nothing of the last upload goes on. */
  settle(): Promise<void>;
  bare(): Promise<void>;
};

/** What both typically take, in milliseconds. They go by turns, so that a busy moment hits both. */
export async function timeRace({ open, send, settle, bare }: Race): Promise<Measured> {
  const timed = async (run: () => Promise<void>) => {
    const began = performance.now();
    await run();
    return performance.now() - began;
  };
  const times: Measured[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await open();
    const value = await timed(send);
    await settle();
    times.push({ value, baseline: await timed(bare) });
  }
  return {
    value: middle(times.map(({ value }) => value)),
    baseline: middle(times.map(({ baseline }) => baseline)),
  };
}
