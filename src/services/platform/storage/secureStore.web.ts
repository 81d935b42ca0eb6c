import { madeOnce } from "@/core/madeOnce";
import { openBrowserTable } from "./browserTable";
import type { SecureKeyValue } from "./secureKeyValue";

type SealedText = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer };

const SEALING_KEY = "sealing-key";
const entryKey = (key: string) => ["entry", key];

const openTable = madeOnce(() => openBrowserTable("wb.secure"));

/**
 * It can be used by this app's pages and read by nobody, so a copy of the database is worthless. It is
 * made for the first entry: a browser that refuses writes still starts the app.
 */
const sealingKey = madeOnce(async (): Promise<CryptoKey> => {
  const table = await openTable();
  const fresh = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ]);
  // Two tabs may start at once and must agree on one key.
  return (await table.update(SEALING_KEY, (key) => key ?? fresh)) as CryptoKey;
});

/** Tells the other windows that an entry has gone. */
const deletions = new BroadcastChannel("wb.secure");

export const secureStore: SecureKeyValue = {
  async get(key) {
    const table = await openTable();
    const entry = (await table.get(entryKey(key))) as SealedText | undefined;
    if (!entry) return null;
    const text = await crypto.subtle.decrypt(
      { name: "AES-GCM", iv: entry.iv },
      await sealingKey(),
      entry.data,
    );
    return new TextDecoder().decode(text);
  },
  async set(key, value) {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      { name: "AES-GCM", iv },
      await sealingKey(),
      new TextEncoder().encode(value),
    );
    const table = await openTable();
    await table.put(entryKey(key), { iv, data } satisfies SealedText);
  },
  async delete(key) {
    const table = await openTable();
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
