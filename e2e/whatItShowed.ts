import type { Page, Request } from "@playwright/test";

/**
 * Follows a page, to say after a failure what it showed and which requests went wrong or still had no
 * answer. Where journeys run unwatched, their output is all that is left of them.
 */
export function whatItShowed(page: Page): () => Promise<string> {
  const waiting = new Set<Request>();
  const failed: Request[] = [];
  page.on("request", (request) => waiting.add(request));
  page.on("requestfinished", (request) => waiting.delete(request));
  page.on("requestfailed", (request) => {
    waiting.delete(request);
    failed.push(request);
  });
  return async () => {
    const shown = page.isClosed() ? "nothing: it is closed" : await page.ariaSnapshot();
    return [
      `${page.url()} showed:\n${shown}`,
      ...failed.map((each) => `Failed: ${nameOf(each)}, ${each.failure()?.errorText}`),
      ...[...waiting].map((each) => `Without an answer: ${nameOf(each)}`),
    ].join("\n");
  };
}

const nameOf = (request: Request) => `${request.method()} ${request.url()}`;
