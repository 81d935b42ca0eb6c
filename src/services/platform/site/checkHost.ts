import type { Scheduler } from "@/core/ports";
import { UNCACHED } from "../uncached";

const TIMEOUT_MS = 3000;

/** Returns a function that checks whether the service's host answers with a status below 500. */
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
      const { status } = await fetch(url, {
        cache: "no-store",
        headers: UNCACHED,
        credentials: "omit",
        signal,
      });
      return status < 500;
    } catch {
      return false;
    } finally {
      scheduler.clearTimeout(timer);
    }
  };
}
