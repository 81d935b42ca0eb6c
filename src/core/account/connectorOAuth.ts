import type { ApiClient } from "../api/apiClient";
import { isCode } from "../api/errors";
import type { ConnectorCallback } from "../contract/connector";

/** Why the last step of connecting an outside account failed, when the service didn't say. */
export const CONNECTOR_FINISH_REASON = {
  missingFinish: "missing_finish",
  rejected: "finish_rejected",
  failed: "finish_failed",
} as const;

export type ConnectorResult =
  { provider: string; status: "connected" } | { provider: string; status: "error"; reason: string };

type Api = Pick<ApiClient, "call">;

/** So many tokens keep their results. */
const REMEMBERED_TOKENS = 8;

/** Completes what an outside account came back with. It never fails: each problem is a result. */
export async function completeConnectorOAuth(
  api: Api,
  { provider, status, finish, reason }: ConnectorCallback,
): Promise<ConnectorResult> {
  const failed = (why: string): ConnectorResult => ({ provider, status: "error", reason: why });
  if (status === "connected") return { provider, status };
  if (status === "error") return failed(reason || "internal");
  if (!finish) return failed(CONNECTOR_FINISH_REASON.missingFinish);
  try {
    const reply = await api.call("connector.FinishConnect", { finish });
    if (reply.status !== "connected") return failed(reply.reason || "internal");
    return { provider: reply.provider || provider, status: "connected" };
  } catch (error) {
    const { rejected, failed: broken } = CONNECTOR_FINISH_REASON;
    return failed(isCode(error, "FORBIDDEN") ? rejected : broken);
  }
}

/** Completes each token once, however often the way back into the app is taken. */
export function createConnectorOAuthFinisher(
  api: Api,
): (callback: ConnectorCallback) => Promise<ConnectorResult> {
  const results = new Map<string, Promise<ConnectorResult>>();
  return (callback) => {
    const { status, finish } = callback;
    if (status !== "pending" || !finish) return completeConnectorOAuth(api, callback);
    const known = results.get(finish);
    if (known) return known;
    const result = completeConnectorOAuth(api, callback);
    results.set(finish, result);
    const [oldest] = results.keys();
    if (oldest !== undefined && results.size > REMEMBERED_TOKENS) results.delete(oldest);
    return result;
  };
}
