import { HttpAbortError } from "@/core/api/errors";
import type { HttpRequest, HttpResponse, Runtime } from "@/core/ports";
import { SendingPlaces } from "./sendingPlaces";
import { UNCACHED } from "./uncached";

/**
 * Sends the core's requests; whatever an abort interrupts fails with `HttpAbortError`. It does without
 * `fetch`, since the one on Android takes a reply that breaks off for the whole of it.
 */
export const httpSend: Runtime["http"]["send"] = (request) =>
  request.method === "GET" ? reads.run(() => transfer(request), request) : transfer(request);

/** Only reads wait for a place: what the user does, and renewing a sign-in, mustn't wait for those that hang. */
const reads = new SendingPlaces();

/**
 * An iPhone gives up on a request that gets no answer for so long. Android would wait for ever, and no
 * other request could have its place. A write may well take longer.
 */
const ANSWER_LIMIT_MS = 60_000;

const transfer = ({ method, url, headers, body, signal }: HttpRequest) =>
  new Promise<HttpResponse>((resolve, reject) => {
    if (signal?.aborted) return reject(new HttpAbortError());
    const request = new XMLHttpRequest();
    const abort = () => {
      reject(new HttpAbortError());
      request.abort();
    };
    request.onload = () =>
      resolve({
        status: request.status,
        headers: parseHeaders(request.getAllResponseHeaders()),
        async text() {
          if (signal?.aborted) throw new HttpAbortError();
          return request.responseText;
        },
      });
    const limit = setTimeout(() => {
      if (method === "GET" && request.readyState < request.HEADERS_RECEIVED) request.abort();
    }, ANSWER_LIMIT_MS);
    // Every end but a reply is a failure. A phone that gives up on a stalled connection reports no
    // "error" but a "timeout", though none was set.
    request.onloadend = () => {
      clearTimeout(limit);
      signal?.removeEventListener("abort", abort);
      reject(new TypeError("Network request failed"));
    };
    signal?.addEventListener("abort", abort);
    request.open(method, url);
    for (const [name, value] of Object.entries({ ...UNCACHED, ...headers })) {
      request.setRequestHeader(name, value);
    }
    // A phone would keep the service's cookies, which no sign-out empties.
    request.withCredentials = false;
    request.send(body);
  });

/** By name, in lower case. */
function parseHeaders(lines: string | null): Record<string, string> {
  const headers: Record<string, string> = {};
  for (const [, name = "", value = ""] of (lines ?? "").matchAll(/^([^:\r\n]+):(.*)$/gm)) {
    headers[name.toLowerCase()] = value.trim();
  }
  return headers;
}
