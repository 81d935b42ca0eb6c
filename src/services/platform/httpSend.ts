import { HttpAbortError } from "@/core/api/errors";
import type { HttpRequest, HttpResponse, Runtime } from "@/core/ports";

/** Sends the core's requests; whatever an abort interrupts fails with `HttpAbortError`. */
export function createHttpSend(fetch: typeof globalThis.fetch): Runtime["http"]["send"] {
  return async ({ method, url, headers, body, signal }: HttpRequest): Promise<HttpResponse> => {
    // The caller's signal may be one of the core's own making, which `fetch` doesn't take.
    const controller = new AbortController();
    const abort = () => controller.abort();

    async function abortable<T>(run: () => Promise<T>): Promise<T> {
      if (signal?.aborted) {
        abort();
        throw new HttpAbortError();
      }
      signal?.addEventListener("abort", abort);
      try {
        const result = await run();
        if (signal?.aborted) throw new HttpAbortError();
        return result;
      } catch (error) {
        throw signal?.aborted ? new HttpAbortError() : error;
      } finally {
        signal?.removeEventListener("abort", abort);
      }
    }

    const response = await abortable(() =>
      fetch(url, { method, headers, body, signal: controller.signal }),
    );
    return {
      status: response.status,
      // The names come in lower case.
      headers: Object.fromEntries(response.headers.entries()),
      text: () => abortable(() => response.text()),
    };
  };
}
