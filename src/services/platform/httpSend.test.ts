// @vitest-environment jsdom
import { once } from "node:events";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { HttpAbortError } from "@/core/api/errors";
import { httpSend } from "./httpSend";
import { platformScheduler } from "./scheduler";

let server: Server;
let url: string;
/**
 * Counts preflights too, so an unchanged count proves that nothing at all was sent.
 */
let asked = 0;

/** Answers as its path says. */
beforeAll(async () => {
  server = createServer(async (request, response) => {
    asked += 1;
    const open = {
      "Access-Control-Allow-Origin": "*",
      "Access-Control-Allow-Headers": "*",
      "Access-Control-Expose-Headers": "*",
    };
    // The page asks first about the header that phones send.
    if (request.method === "OPTIONS") {
      response.writeHead(204, open).end();
      return;
    }
    // Sends the body back with a 503, which must still arrive as a reply: `httpSend` leaves
    // judging the status to its caller.
    if (request.url === "/echo") {
      const chunks = await request.toArray();
      response.writeHead(503, { ...open, "Retry-After": "5" }).end(Buffer.concat(chunks));
      return;
    }
    // Never answered, not even with headers, so only the limit of a minute ends such a read.
    if (request.url?.endsWith("/messages")) return;
    if (request.method === "POST") {
      response.writeHead(200, open).end("{}");
      return;
    }
    // The headers and the start of the body go out, but no end. The limit no longer applies once
    // headers have arrived, so "/endless" stays open until something else ends it.
    response.writeHead(200, open).write('{"messages":[');
    if (request.url === "/broken") setTimeout(() => response.destroy(), 20);
  });
  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await once(server.listen(0, "127.0.0.1"), "listening");
  url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  // The replies left open would keep `close` from finishing.
  server.closeAllConnections();
  server.close();
});

const get = (path: string, signal?: AbortSignal) =>
  httpSend({ method: "GET", url: url + path, headers: {}, signal });

test("a reply comes with its status, its headers by their names in lower case, and its text", async () => {
  const reply = await httpSend({ method: "POST", url: `${url}/echo`, headers: {}, body: "雨：a" });
  expect(reply.status).toBe(503);
  expect(reply.headers["retry-after"]).toBe("5");
  expect(await reply.text()).toBe("雨：a");
});

test("a reply that breaks off is a failure, not a short reply", async () => {
  await expect(get("/broken")).rejects.toThrow(TypeError);
});

test("a request that the system gives up on is a failure, not one that never ends", async () => {
  // Stands for a system with a timeout of its own. `httpSend` sets no handler for "timeout", so
  // the rejection has to come from `onloadend`.
  class Impatient extends XMLHttpRequest {
    constructor() {
      super();
      this.timeout = 20;
    }
  }
  vi.stubGlobal("XMLHttpRequest", Impatient);
  onTestFinished(() => void vi.unstubAllGlobals());
  await expect(get("/endless")).rejects.toThrow(TypeError);
});

test("an abort ends the request before it, during it, and its reply after it", async () => {
  const before = asked;
  // An aborted signal is noticed before the request is even created.
  await expect(get("/endless", AbortSignal.abort())).rejects.toThrow(HttpAbortError);
  expect(asked).toBe(before);

  const during = new AbortController();
  const pending = get("/endless", during.signal);
  setTimeout(() => during.abort(), 20);
  // `abort` rejects before it stops the request; the TypeError from `onloadend` comes second and
  // changes nothing.
  await expect(pending).rejects.toThrow(HttpAbortError);

  const after = new AbortController();
  const reply = await get("/echo", after.signal);
  after.abort();
  // The listener is gone once the reply is in, so `text` looks at the signal itself.
  await expect(reply.text()).rejects.toThrow(HttpAbortError);
});

test("whoever sends a message doesn't wait for reads that hang, and these end after a minute", async () => {
  // Only these two are faked, so the limit waits for the test while the sockets work in real time.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const api = createApiClient({
    runtime: { http: { send: httpSend }, scheduler: platformScheduler, randomId: () => "id" },
    auth: {
      mode: "token",
      getToken: async () => null,
      refresh: async () => false,
      onUnauthenticated() {},
    },
    baseUrl: url,
  });
  const hanging = Array.from({ length: 6 }, (_, at) => get(`/${at}/messages`));
  const ends = Promise.allSettled(hanging);
  // The server gives `{}` only to a POST, which `httpSend` sends without waiting for a place.
  await expect(api.call("session.StopTurn", { session_id: "s1" })).resolves.toEqual({});
  await vi.advanceTimersByTimeAsync(60_000);
  // A read that had to wait for its place starts its own minute only when it is sent.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(new Set((await ends).map(({ status }) => status))).toEqual(new Set(["rejected"]));
});
