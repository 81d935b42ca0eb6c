import { once } from "node:events";
import { get } from "node:http";
import { serveLocally } from "@testing/localService";
import { expect, onTestFinished, test } from "vitest";
import { WebSocket } from "ws";

test.each([
  ["127.0.0.1", 200, "open"],
  ["localhost", 200, "open"],
  // A preview's name, under which nothing of the API can be reached.
  ["a.localhost", 404, "error"],
  // Whoever owns a domain can have it lead to this machine.
  ["site.example", 421, "error"],
  ["127.0.0.1.site.example", 421, "error"],
])("%s is answered with %i, and its socket with “%s”", async (name, status, event) => {
  const { url, close } = await serveLocally();
  onTestFinished(close);
  const headers = { Host: `${name}:${new URL(url).port}` };
  const [reply] = await once(get(`${url}/local`, { headers }), "response");
  expect(reply.statusCode).toBe(status);
  const socket = new WebSocket(`${url.replace("http", "ws")}/v1/ws`, { headers });
  const ended = new Promise((resolve) => {
    for (const end of ["open", "error"]) socket.once(end, () => resolve(end));
  });
  expect(await ended).toBe(event);
  socket.terminate();
});
