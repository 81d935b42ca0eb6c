// @vitest-environment jsdom

import { randomUUID } from "node:crypto";
import { createLocalAuth, serveLocally } from "@testing/localService";
import { afterEach, expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { CallableId } from "@/core/contract/calls";
import { clientOperations } from "@/core/contract/operations";
import { httpSend } from "@/services/platform/httpSend";
import { platformScheduler } from "@/services/platform/scheduler";

/* The app's own client against the service on a port of this machine, over real HTTP. */

let close = async () => {};
// The arrow reads `close` when the hook runs, so it ends the service that the test has just
// opened. Passing `close` itself would register the empty function from above for good.
afterEach(() => close());

async function openClient() {
  const served = await serveLocally({ scenario: "busy" });
  close = served.close;
  // Requests are noted before they go out, so one whose reply gets lost counts too. An entry has
  // the method and path without the query.
  const sent: string[] = [];
  const send: typeof httpSend = (request) => {
    sent.push(`${request.method} ${new URL(request.url).pathname}`);
    return httpSend(request);
  };
  const auth = createLocalAuth(send, served.url, Date.now);
  const api = createApiClient({
    runtime: { http: { send }, scheduler: platformScheduler, randomId: randomUUID },
    auth,
    baseUrl: served.url,
    retry: { baseDelayMs: 5 },
  });
  const countOf = (request: string) => sent.filter((one) => one === request).length;
  const sessions = () => served.service.sessions.ownedBy("usr_mara").length;
  return { ...served, api, auth, countOf, sessions };
}

test("every operation of the catalogue reaches its own place", async () => {
  const { api, service } = await openClient();
  const called = [...clientOperations.values()].filter(
    ({ webSocket, exposure }) => !webSocket && exposure === "public",
  );
  const astray: string[] = [];
  for (const { id, path } of called) {
    const names = [...path.matchAll(/\{(\w+)\}/g)].map(([, name]) => name);
    // The value holds a slash, a colon and a space, so a path built without escaping them could
    // lead elsewhere and show up in `astray`.
    const params = Object.fromEntries(names.map((name) => [name, "a/b:c d"]));
    // Only this operation answers so.
    service.trouble.call({ operation: id, code: "CONFLICT", message: id });
    // The planted refusal carries the operation's id as its message, so an answer equal to `id`
    // shows that the request arrived there. A call that succeeds yields its reply object instead,
    // which counts as astray.
    const answer = await api.call(id as CallableId, params).catch((error: Error) => error.message);
    if (answer !== id) astray.push(`${id}: ${answer}`);
    service.trouble.clear();
  }
  // Without this, an empty list of operations would pass, as the loop would find nothing astray.
  expect(called.length).toBeGreaterThan(130);
  expect(astray).toEqual([]);
});

test("calls whose token is no longer good go out again with a new one, asked for once", async () => {
  const { api, auth, service, countOf } = await openClient();
  await api.call("account.GetMe");
  service.tokens.rejectAll();
  const replies = await Promise.all([
    api.call("account.GetMe"),
    api.call("project.ListProjects"),
    api.call("session.CreateSession"),
  ]);
  expect(replies[0]).toMatchObject({ user_id: "usr_mara" });
  // One token for the first `GetMe` and one that the three refused calls share make 2. A renewal
  // for each of the three would make 4.
  expect(countOf("POST /local/token")).toBe(2);
  expect(auth.rejections).toBe(0);
});

test("a write whose replies are lost is tried again and takes effect once", async () => {
  const { api, service, sessions, countOf } = await openClient();
  const before = sessions();
  const operation = "session.CreateSession";
  service.trouble.call({ operation, cut: true, afterEffect: true });
  service.trouble.call({ operation, status: 503 });
  const session = await api.call(operation, {}, { retry: true });
  // Two attempts fail, one by the cut and one by the 503, and the third succeeds. The cut comes
  // after the effect, so a repeat that made a session again would push the count past `before +
  // 1`.
  expect(countOf("POST /v1/sessions")).toBe(3);
  expect(sessions()).toBe(before + 1);
  expect(service.sessions.find("usr_mara", session.session_id)).toBeDefined();
});

test("equal reads at one time are one request, and a read after a write sees its effect", async () => {
  const { api, countOf } = await openClient();
  const list = () => api.call("session.ListRecentSessions");
  const [first, second] = await Promise.all([list(), list()]);
  expect(countOf("GET /v1/recent-sessions")).toBe(1);
  expect(second).toEqual(first);
  // The two callers share a request but not the reply object, so a field that one sets on its
  // reply isn't set on the other's.
  expect(second).not.toBe(first);

  const { session_id } = await api.call("session.CreateSession");
  expect((await list()).sessions?.map((session) => session.session_id)).toContain(session_id);
});
