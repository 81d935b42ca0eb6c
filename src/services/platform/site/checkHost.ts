import type { Scheduler } from "@/core/ports";

const TIMEOUT_MS = 3000;

/** Gives a check whether the service's host answers at all, in whatever mood. */
export function checkHost(
  apiBase: string,
  fetch: (url: string, init: RequestInit) => Promise<Pick<Response, "status">>,
  scheduler: Scheduler,
): () => Promise<boolean> {
  const url = `${apiBase.replace(/\/$/, "")}/healthz`;
  return async () => {
    const controller = new AbortController();
    const timer = scheduler.setTimeout(() => controller.abort(), TIMEOUT_MS);
    try {
      const { signal } = controller;
      const { status } = await fetch(url, { cache: "no-store", credentials: "omit", signal });
      return status < 500;
    } catch {
      return false;
    } finally {
      scheduler.clearTimeout(timer);
    }
  };
}
