import { within } from "@/core/api/abortable";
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
  const ask = (signal: AbortSignal) =>
    fetch(url, { cache: "no-store", headers: UNCACHED, credentials: "omit", signal });
  return () =>
    within(scheduler, TIMEOUT_MS, ask).then(
      ({ status }) => status < 500,
      () => false,
    );
}
