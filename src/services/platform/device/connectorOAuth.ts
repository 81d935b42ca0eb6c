import type { ConnectorCallback } from "@/core/contract/connector";
import type { Scheduler } from "@/core/ports";
import { parseParams } from "../../signin/browserAuthorization";
import { platformScheduler } from "../scheduler";
import type { LinkSource } from "./linkSource";

/** `arrivedAt` may lie minutes back: a callback waits for the next one who listens. */
export type ArrivedCallback = ConnectorCallback & { arrivedAt: number };

type Listener = (callback: ArrivedCallback) => void;

/** How the page on which a connection is allowed leads back into the app. */
export type ConnectorReturn = {
  /** The client name by which the service finds that way. */
  client: "desktop" | "web";
  links: LinkSource;
};

export type ConnectorOAuthPort = {
  /** The client name to send when a connection is started. */
  client: ConnectorReturn["client"];
  onCallback(listener: Listener): () => void;
  dispose(): void;
};

/** How long `waitForConnectorCallback` waits, if it isn't told. */
const CALLBACK_WAIT_MS = 600_000;
/** How long a callback waits for somebody who listens. */
const CALLBACK_TTL_MS = 300_000;
/** Systems deliver one link twice, as the one that started the app and as an event. */
const DEDUPE_MS = 3000;
const DELIVERED_KEPT = 8;
const LONGEST_FINISH = 1024;

const CALLBACK_PATH = /^oauth\/(github|gmail|connector)\/callback\/?$/;
const NAME = /^[\w.-]{1,64}$/;

/** Path and query of a link on the scheme; nothing for any other link. */
function splitLink(url: string, scheme: string): { path: string; query: string } | undefined {
  const link = url.trim();
  const colon = link.indexOf(":");
  if (link.slice(0, colon).toLowerCase() !== scheme.toLowerCase()) return undefined;
  const [, path = "", query = ""] = /^\/*([^?#]*)(?:\?([^#]*))?/.exec(link.slice(colon + 1)) ?? [];
  return { path, query };
}

/** Whether a link is the way back from connecting an outside account: those never open a screen. */
export function isConnectorOAuthUrl(url: string, scheme: string): boolean {
  return /^oauth(?:\/|$)/.test(splitLink(url, scheme)?.path ?? "");
}

export function parseConnectorOAuthUrl(url: string, scheme: string): ConnectorCallback | undefined {
  const link = splitLink(url, scheme);
  const segment = CALLBACK_PATH.exec(link?.path ?? "")?.[1];
  if (!link || !segment) return undefined;
  const params = parseParams(link.query);
  const provider = segment === "connector" ? (params.get("connector") ?? "") : segment;
  if (!NAME.test(provider)) return undefined;
  const status = params.get("status");
  if (status === "connected") return { provider, status };
  if (status === "pending") {
    const finish = params.get("finish");
    const usable = finish && finish.length <= LONGEST_FINISH;
    return { provider, status, ...(usable && { finish }) };
  }
  const reason = params.get("reason") ?? "";
  const named = NAME.test(reason) ? reason : "internal";
  return { provider, status: "error", reason: status === "error" ? named : "invalid_callback" };
}

/** Catches the links from the first moment on, so one that started the app isn't lost. */
export function createConnectorOAuthPort(
  { client, links }: ConnectorReturn,
  scheme: string,
  now: () => number = Date.now,
): ConnectorOAuthPort {
  const listeners = new Set<Listener>();
  /** When each address was last delivered, the oldest first. */
  const delivered = new Map<string, number>();
  let waiting: ArrivedCallback | undefined;

  const deliver = (url: string | null) => {
    const callback = url ? parseConnectorOAuthUrl(url, scheme) : undefined;
    if (!url || !callback) return;
    const arrivedAt = now();
    const last = delivered.get(url);
    if (last !== undefined && arrivedAt - last < DEDUPE_MS) return;
    delivered.delete(url);
    delivered.set(url, arrivedAt);
    const [oldest] = delivered.keys();
    if (delivered.size > DELIVERED_KEPT && oldest !== undefined) delivered.delete(oldest);
    const arrived = { ...callback, arrivedAt };
    if (listeners.size === 0) waiting = arrived;
    for (const listener of [...listeners]) listener(arrived);
  };

  const stop = links.onLink(deliver);
  links.initial().then(deliver, () => {});

  return {
    client,
    onCallback(listener) {
      listeners.add(listener);
      const kept = waiting;
      waiting = undefined;
      if (kept && now() - kept.arrivedAt < CALLBACK_TTL_MS) listener(kept);
      return () => {
        listeners.delete(listener);
      };
    },
    dispose() {
      stop();
      listeners.clear();
      waiting = undefined;
    },
  };
}

type CallbackOutcome =
  { type: "callback"; callback: ArrivedCallback } | { type: "timeout" } | { type: "cancelled" };

/** The next callback of one provider. */
export function waitForConnectorCallback(
  port: Pick<ConnectorOAuthPort, "onCallback">,
  provider: string,
  { signal, timeoutMs = CALLBACK_WAIT_MS }: { signal?: AbortSignal; timeoutMs?: number } = {},
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout"> = platformScheduler,
): Promise<CallbackOutcome> {
  return new Promise((resolve) => {
    const ends: (() => void)[] = [];
    let settled = false;
    const settle = (outcome: CallbackOutcome) => {
      settled = true;
      for (const end of ends) end();
      resolve(outcome);
    };
    if (signal?.aborted) {
      settle({ type: "cancelled" });
      return;
    }
    const cancel = () => settle({ type: "cancelled" });
    const timer = scheduler.setTimeout(() => settle({ type: "timeout" }), timeoutMs);
    signal?.addEventListener("abort", cancel);
    ends.push(
      () => scheduler.clearTimeout(timer),
      () => signal?.removeEventListener("abort", cancel),
    );
    const stop = port.onCallback((callback) => {
      if (callback.provider === provider) settle({ type: "callback", callback });
    });
    // A callback that was already waiting is delivered within `onCallback`, before `stop` has a value.
    if (settled) stop();
    else ends.push(stop);
  });
}
