import type { KvStorage } from "@/core/ports";

const KEY = ["prefs", "mobile.openSubscriptionSignIn"] as const;

/**
 * The id of the sign-in that this device has begun and not yet seen end. It outlives the app, which
 * the system may close while the person is in the browser.
 */
export class OpenSignIn {
  constructor(private readonly storage: KvStorage) {}

  find = (): Promise<string | undefined> => this.storage.get<string>(...KEY).catch(() => undefined);

  async remember(id: string): Promise<void> {
    await this.storage.set(...KEY, id).catch(() => {});
  }

  async forget(id: string): Promise<void> {
    // Another may have begun meanwhile.
    if ((await this.find()) === id) await this.storage.delete(...KEY).catch(() => {});
  }
}
