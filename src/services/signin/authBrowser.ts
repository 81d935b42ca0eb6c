import type { Scheduler } from "@/core/ports";

/** A browser over the app that is watched for the address at which a sign-in ends. */
export type AuthBrowser = {
  /** Fails when no browser could be opened. */
  open(page: string, redirectUri: string): Promise<AuthBrowserResult>;
  /** Waits for what was opened before the system ended the app, where that outlives it. */
  resume?(redirectUri: string): Promise<AuthBrowserResult>;
  dismiss(): void;
};

export type AuthBrowserResult =
  | { type: "success"; url: string }
  | { type: "closed" }
  /** The page can't be reached. Only a browser that can tell says so. */
  | { type: "offline" };

export type BrowserOutcome =
  AuthBrowserResult | { type: "timeout" } | { type: "error"; error: unknown };

type Options = {
  /** Opens or resumes the browser. */
  open: () => Promise<AuthBrowserResult>;
  browser: AuthBrowser;
  timeoutMs: number;
  scheduler: Scheduler;
};

/** Waits for one of the browser's ends, at the latest until the time is up or `dismiss`. */
export function waitBrowser({ open, browser, timeoutMs, scheduler }: Options) {
  let settle = (_outcome: BrowserOutcome) => {};
  const outcome = new Promise<BrowserOutcome>((resolve) => {
    settle = resolve;
  });
  const end = (type: "timeout" | "closed") => {
    settle({ type });
    browser.dismiss();
  };
  const timer = scheduler.setTimeout(() => end("timeout"), timeoutMs);
  open().then(settle, (error) => settle({ type: "error", error }));
  return {
    outcome: outcome.finally(() => scheduler.clearTimeout(timer)),
    dismiss: () => end("closed"),
  };
}
