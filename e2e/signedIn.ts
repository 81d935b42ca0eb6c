import { randomUUID } from "node:crypto";
import * as people from "@local-service/accounts/people";
import type { Page } from "@playwright/test";
import { createMemorySecureStore, nodeCrypto } from "@testing/signIn";
import { gatewayClient } from "@/config/login";
import type { Runtime } from "@/core/ports";
import { DEVICE_ID_KEY } from "@/services/platform/device/deviceId";
import { platformScheduler } from "@/services/platform/scheduler";
import { createMobileAuth } from "@/services/signin/mobileAuth";
import { SERVICE_ADDRESS } from "./serveApp";

const runtime: Pick<Runtime, "http" | "scheduler"> = {
  http: {
    async send({ url, method, headers, body }) {
      const reply = await fetch(url, { method, headers, body });
      return {
        status: reply.status,
        headers: Object.fromEntries(reply.headers),
        text: () => reply.text(),
      };
    },
  },
  scheduler: platformScheduler,
};

/** Writes what `secureStore.web.ts` would, before the app has run. */
const keep = (page: Page, entries: [key: string, value: string][]) =>
  page.evaluate(async (entries) => {
    const opening = indexedDB.open("wb.secure", 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore("entries");
    await new Promise((resolve) => {
      opening.onsuccess = resolve;
    });
    const algorithm = { name: "AES-GCM", length: 256 };
    const key = await crypto.subtle.generateKey(algorithm, false, ["encrypt", "decrypt"]);
    const sealed = await Promise.all(
      entries.map(async ([name, value]) => {
        const iv = crypto.getRandomValues(new Uint8Array(12));
        const text = new TextEncoder().encode(value);
        const data = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, text);
        return [name, { iv, data }] as const;
      }),
    );
    const writing = opening.result.transaction("entries", "readwrite");
    const table = writing.objectStore("entries");
    table.put(key, "sealing-key");
    for (const [name, value] of sealed) table.put(value, ["entry", name]);
    await new Promise((resolve) => {
      writing.oncomplete = resolve;
    });
    opening.result.close();
    // Who goes back as far as this comes to the app's home.
    history.replaceState(null, "", "/");
  }, entries);

/**
 * Makes the browser one in which somebody has signed in earlier, so that a journey needn't begin with
 * the login screen. The next page that it opens finds them signed in.
 */
export async function beSignedIn(page: Page, person = people.mara.display_name): Promise<void> {
  const account = Object.values(people).find(({ display_name }) => display_name === person);
  const service = await (await page.goto(SERVICE_ADDRESS))?.text();
  if (!account || !service) throw new Error(`${person} can’t be signed in at ${service}`);
  const deviceId = randomUUID();
  const secure = createMemorySecureStore();
  const auth = createMobileAuth({
    env: { name: "test", gatewayBase: service },
    client: gatewayClient("web", new URL(page.url()).origin),
    deviceId: () => deviceId,
    deviceName: "Browser",
    secure,
    runtime,
    crypto: nodeCrypto,
  });
  const result = await auth.signInWithClerk(async () => `clerk_${account.user_id}`);
  if (!result.ok) throw new Error(`${person} couldn’t sign in: ${JSON.stringify(result)}`);
  await keep(page, [[DEVICE_ID_KEY, deviceId], ...secure.entries]);
}
