/*
 * Runs the service on a real port and builds an API client that reaches it through `fetch`, with
 * the platform's scheduler and `Date.now`, so waits take real time. The client's calls and its
 * token requests share one `send`.
 */
import { randomUUID } from "node:crypto";
import type { LocalServiceOptions } from "@local-service/createLocalService";
import { onTestFinished } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { Runtime } from "@/core/ports";
import { platformScheduler } from "@/services/platform/scheduler";
import { createLocalAuth, serveLocally } from "./localService";

const send: Runtime["http"]["send"] = async ({ url, signal, ...request }) => {
  const reply = await fetch(url, { ...request, signal: signal as AbortSignal | undefined });
  const { status, headers } = reply;
  // The body is read only when `text` is called, and a second call rejects.
  return { status, headers: Object.fromEntries(headers), text: () => reply.text() };
};

/** For what also goes by other ways than calls: the service on a port until the test ends, and a client. */
export async function startServedClient(options: LocalServiceOptions = {}) {
  const { service, url, close } = await serveLocally(options);
  // Registered before the client is built, so the port is freed even if that throws.
  onTestFinished(close);
  const api = createApiClient({
    runtime: { http: { send }, scheduler: platformScheduler, randomId: randomUUID },
    auth: createLocalAuth(send, url, Date.now),
    baseUrl: url,
    retry: { baseDelayMs: 5 },
  });
  return { service, api };
}
