import { madeOnce } from "@/core/madeOnce";
import { type BrowserTable, openBrowserTable } from "./browserTable";
import type { SecureKeyValue } from "./secureKeyValue";

type SealedText = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer };

const SEALING_KEY = "sealing-key";
const entryKey = (key: string) => ["entry", key];

/** The key can be used by this app's pages and read by nobody, so a copy of the database is worthless. */
const sealed = madeOnce(async (): Promise<{ table: BrowserTable; sealingKey: CryptoKey }> => {
  const table = await openBrowserTable("wb.secure");
  const fresh = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ]);
  // Two tabs may start at once and must agree on one key.
  const sealingKey = (await table.update(SEALING_KEY, (key) => key ?? fresh)) as CryptoKey;
  return { table, sealingKey };
});

/** Tells the other windows that an entry has gone. */
const deletions = new BroadcastChannel("wb.secure");

export const secureStore: SecureKeyValue = {
  async get(key) {
    const { table, sealingKey } = await sealed();
    const entry = (await table.get(entryKey(key))) as SealedText | undefined;
    if (!entry) return null;
    const text = await crypto.subtle.decrypt(
      { name: "AES-GCM", iv: entry.iv },
      sealingKey,
      entry.data,
    );
    return new TextDecoder().decode(text);
  },
  async set(key, value) {
    const { table, sealingKey } = await sealed();
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      { name: "AES-GCM", iv },
      sealingKey,
      new TextEncoder().encode(value),
    );
    await table.put(entryKey(key), { iv, data } satisfies SealedText);
  },
  async delete(key) {
    const { table } = await sealed();
    await table.delete(entryKey(key));
    deletions.postMessage(null);
  },
  onOtherWindow(look) {
    deletions.onmessage = look;
    document.addEventListener("visibilitychange", () => {
      if (document.visibilityState === "visible") look();
    });
  },
  alone: async (work) => navigator.locks.request("wb.secure", work),
};
