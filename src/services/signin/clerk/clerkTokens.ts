import { appState } from "../../platform/device/appState";
import { secureStore } from "../../platform/storage/secureStore";

/** Where Clerk's kit keeps its session: like every other secret of this app, on this phone only. */
export const clerkTokens = {
  async getToken(key: string): Promise<string | null> {
    try {
      return await secureStore.get(key);
    } catch (error) {
      // A locked iPhone keeps it back. The kit asks again once the app is in front.
      if (appState.current() !== "active") throw error;
      // No request of the kit would get out as long as it can't read this.
      await secureStore.delete(key);
      return null;
    }
  },
  saveToken: secureStore.set,
  clearToken: secureStore.delete,
};
