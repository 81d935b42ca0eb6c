import { createHash, randomBytes } from "node:crypto";
import { SerialQueue } from "@/core/serialQueue";
import { LOCAL_BASE_URL, type TestService } from "./localService";

export const nodeCrypto = {
  randomBytes: (count: number) => new Uint8Array(randomBytes(count)),
  sha256: async (bytes: Uint8Array) => new Uint8Array(createHash("sha256").update(bytes).digest()),
};

/**
 * A secure store that forgets at the end of the test. `broken` makes every write fail, `look` calls
 * whoever shares it as other windows of a browser do.
 */
export function createMemorySecureStore() {
  const entries = new Map<string, string>();
  const windows = new Set<() => void>();
  const queue = new SerialQueue();
  return {
    entries,
    broken: false,
    get: async (key: string) => entries.get(key) ?? null,
    async set(key: string, value: string) {
      if (this.broken) throw new Error("The store is locked");
      entries.set(key, value);
    },
    async delete(key: string) {
      entries.delete(key);
    },
    onOtherWindow(look: () => void) {
      windows.add(look);
    },
    look() {
      for (const look of windows) look();
    },
    alone: <T>(work: () => Promise<T>) => queue.run(work),
  };
}

/** Someone who decides on the authorisation page of the local service. */
export function createSignInBrowser(local: Pick<TestService, "runtime">, userId = "usr_mara") {
  return {
    decision: "continue",
    /** The pages that were opened. */
    pages: [] as string[],
    dismissed: 0,
    async open(page: string) {
      this.pages.push(page);
      const form = new URLSearchParams(new URL(page).search);
      form.set("account", userId);
      form.set("decision", this.decision);
      const reply = await local.runtime.http.send({
        method: "POST",
        url: `${LOCAL_BASE_URL}/desktop-auth`,
        headers: { "Content-Type": "application/x-www-form-urlencoded" },
        body: String(form),
      });
      const url = reply.headers.location;
      return url ? ({ type: "success", url } as const) : ({ type: "closed" } as const);
    },
    dismiss() {
      this.dismissed += 1;
    },
  };
}
