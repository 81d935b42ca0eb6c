import { createLocalService, type LocalServiceOptions } from "@local-service/createLocalService";
import { createApp } from "@local-service/http/app";
import { listen } from "@local-service/listen";
import type { LocalService } from "@local-service/localService";
import { createRandom } from "@local-service/random";
import inject, { type Response as Reply } from "light-my-request";
import { HttpAbortError } from "@/core/api/errors";
import type {
  AuthPort,
  HttpRequest,
  HttpResponse,
  Runtime,
  SocketHandlers,
  WorkbenchToken,
} from "@/core/ports";
import { createClock, type TestClock } from "./clock";

/** Where the service of a test seems to live. Nothing listens there. */
export const LOCAL_BASE_URL = "http://local.test";
export const LOCAL_SOCKET_URL = "ws://local.test/v1/ws";

export type TestService = {
  clock: TestClock;
  service: LocalService;
  /** Reaches the service without a port, on the test's clock. */
  runtime: Runtime;
  auth: LocalAuth;
  /** The way to the service: while `online` is false nothing gets through, and open sockets break. */
  network: { online: boolean };
};

/** A local service in this process, and what a client needs to talk to it. */
export function startLocalService(
  options: Omit<LocalServiceOptions, "clock"> & { clock?: TestClock; userId?: string } = {},
): TestService {
  const { clock = createClock(), userId, ...rest } = options;
  const service = createLocalService({ clock, ...rest });
  const random = createRandom((options.seed ?? 1) + 1);
  const sockets = new Set<() => void>();
  let online = true;
  const network = {
    get online() {
      return online;
    },
    set online(value) {
      online = value;
      if (!value) for (const cut of [...sockets]) cut();
    },
  };
  const app = withOwnPrototypes(createApp(service));
  const send = async (request: HttpRequest) => {
    if (!online) throw new TypeError("Network request failed");
    return sendInProcess(app, request);
  };
  const runtime: Runtime = {
    http: { send },
    socket: (_url, handlers) => openInProcess(service, handlers, () => online, sockets),
    scheduler: clock.scheduler,
    randomId: () => random.id("id"),
  };
  const auth = createLocalAuth(send, LOCAL_BASE_URL, clock.wall, userId);
  return { clock, service, runtime, auth, network };
}

/** Calls without a port bend what all of Express's apps inherit, also those that do listen on one. */
function withOwnPrototypes(app: ReturnType<typeof createApp>) {
  for (const part of [app.request, app.response]) {
    const shared = Object.getPrototypeOf(part);
    const own = Object.create(
      Object.getPrototypeOf(shared),
      Object.getOwnPropertyDescriptors(shared),
    );
    Object.setPrototypeOf(part, own);
  }
  return app;
}

async function sendInProcess(
  app: ReturnType<typeof createApp>,
  { method, url, headers, body, signal }: HttpRequest,
): Promise<HttpResponse> {
  if (signal?.aborted) throw new HttpAbortError();
  const { pathname, search } = new URL(url);
  const exchange = inject(app, {
    method: method as "GET",
    url: pathname + search,
    headers,
    ...(body === undefined ? {} : { payload: body }),
  });
  const reply = await new Promise<Reply>((resolve, reject) => {
    const abort = () => reject(new HttpAbortError());
    signal?.addEventListener("abort", abort);
    exchange.then(resolve, reject).finally(() => signal?.removeEventListener("abort", abort));
  });
  const received: Record<string, string> = {};
  for (const [name, value] of Object.entries(reply.headers)) received[name] = String(value);
  return { status: reply.statusCode, headers: received, text: async () => reply.payload };
}

/** Frames arrive as microtasks, in order and never within the call that sends them. */
function openInProcess(
  service: LocalService,
  handlers: SocketHandlers,
  isOnline: () => boolean,
  sockets: Set<() => void>,
) {
  let state: "opening" | "open" | "closed" = "opening";
  let ears: ReturnType<LocalService["hub"]["open"]> | undefined;

  const end = (code: number, reason: string) => {
    if (state === "closed") return;
    state = "closed";
    sockets.delete(cut);
    ears?.closed();
    queueMicrotask(() => handlers.onClose({ code, reason, wasClean: code === 1000 }));
  };
  const cut = () => end(1006, "");
  sockets.add(cut);

  queueMicrotask(() => {
    if (state === "closed" || service.hub.blocked) return;
    if (!isOnline() || service.sites.primary.down) {
      cut();
      return;
    }
    state = "open";
    ears = service.hub.open({
      send: (text) =>
        queueMicrotask(() => {
          if (state === "open") handlers.onMessage(text);
        }),
      close: (code, reason) => queueMicrotask(() => end(code, reason)),
    });
    handlers.onOpen();
  });

  return {
    send(text: string) {
      if (state !== "open") throw new Error("The socket is not open");
      queueMicrotask(() => ears?.receive(text));
    },
    close: end,
  };
}

type Send = Runtime["http"]["send"];

export type LocalAuth = AuthPort & {
  /** How often the client reported that the service keeps rejecting its token. */
  readonly rejections: number;
};

/** Signed in from the start, with tokens that the local service hands out for the asking. */
export function createLocalAuth(
  send: Send,
  baseUrl: string,
  now: () => number,
  userId?: string,
): LocalAuth {
  let rejections = 0;
  let held: WorkbenchToken | null = null;
  const fetchToken = async (): Promise<WorkbenchToken> => {
    const reply = await send({
      method: "POST",
      url: `${baseUrl}/local/token`,
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify({ user_id: userId }),
    });
    const { access_token, expires_in, user_id } = JSON.parse(await reply.text());
    held = { access_token, expires_at: now() + expires_in * 1000, user_id };
    return held;
  };
  return {
    mode: "token",
    get rejections() {
      return rejections;
    },
    getToken: async () => (held && held.expires_at > now() ? held : fetchToken()),
    async refresh(previous) {
      if (previous && held && held.access_token !== previous.access_token) return true;
      await fetchToken();
      return true;
    },
    onUnauthenticated() {
      rejections += 1;
      held = null;
    },
  };
}

/** The same service on a free port of this machine, for what runs outside the test's process. */
export async function serveLocally(options: LocalServiceOptions = {}, port = 0) {
  const service = createLocalService(options);
  return { service, ...(await listen(service, port)) };
}
