import { config } from "@/config/config";
import { createApiClient } from "@/core/api/apiClient";
import type { Runtime, WorkbenchToken } from "@/core/ports";

/** Tries a token on the service, whoever is signed in; fails as that call does. */
export async function verifyToken(runtime: Runtime, token: WorkbenchToken): Promise<void> {
  const auth = {
    mode: "token",
    getToken: async () => token,
    refresh: async () => false,
    onUnauthenticated: () => {},
  } as const;
  const baseUrl = config.apiBase;
  await createApiClient({ runtime, auth, baseUrl, retry: { attempts: 1 } }).call("account.GetMe");
}
