/*
 * Checks what a repeated Idempotency-Key does, by sending requests that create sessions and
 * counting the sessions that come of them. The count matters because an answer alone doesn't show
 * whether a call ran once or twice. Requests are put together by hand here, so that each test
 * chooses its own key and body.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { describe, expect, test } from "vitest";

async function openSession() {
  const local = startLocalService();
  const token = await local.auth.getToken();
  const call = async (key: string, path: string, body: object) => {
    const reply = await local.runtime.http.send({
      method: "POST",
      url: `${LOCAL_BASE_URL}${path}`,
      headers: {
        Authorization: `Bearer ${token?.access_token}`,
        "Content-Type": "application/json",
        "Idempotency-Key": key,
      },
      body: JSON.stringify(body),
    });
    // A reply without a body is read as an empty object, since JSON.parse throws on empty text.
    return { status: reply.status, body: JSON.parse((await reply.text()) || "{}") };
  };
  const sessions = () => local.service.sessions.ownedBy("usr_mara").length;
  return { ...local, call, sessions };
}

describe("a repeated key", () => {
  test("gets the first answer and has no effect of its own", async () => {
    const { call, sessions } = await openSession();
    const first = await call("k1", "/v1/sessions", {});
    expect(await call("k1", "/v1/sessions", {})).toEqual(first);
    expect(sessions()).toBe(1);
    // The same body under a new key is a new call, with a session of its own.
    expect((await call("k2", "/v1/sessions", {})).body.session_id).not.toBe(first.body.session_id);
  });

  test("joins the first call while that is still worked on", async () => {
    const { call, sessions, clock, service } = await openSession();
    service.trouble.call({ operation: "session.CreateSession", delayMs: 3000 });
    const first = call("k1", "/v1/sessions", {});
    await clock.advance(1000);
    const repeat = call("k1", "/v1/sessions", {});
    await clock.advance(1000);
    // Two of the three seconds have passed: the first call is still held up before its effect, and
    // the repeat, sent after one second, waits with it.
    expect(sessions()).toBe(0);
    await clock.advance(1000);
    // The clock has moved three seconds in all, so the repeat is answered along with the first
    // call and has no delay of its own.
    expect(await repeat).toEqual(await first);
    expect(sessions()).toBe(1);
  });

  test("is refused with another request, unless the first one was", async () => {
    const { call, sessions } = await openSession();
    await call("k1", "/v1/sessions", {});
    // The key already belongs to a call that succeeded with an empty body, so another body is a
    // conflict and creates nothing.
    expect((await call("k1", "/v1/sessions", { title: "Another" })).status).toBe(409);
    expect(sessions()).toBe(1);
    // No such project exists, so this call is refused, and its key is free for a different body.
    await call("k2", "/v1/sessions", { project_id: "none" });
    expect((await call("k2", "/v1/sessions", { title: "Another" })).status).toBe(200);
  });

  test("works anew after a refusal or a failure", async () => {
    const { call, sessions, service } = await openSession();
    const refused = await call("k1", "/v1/sessions", { project_id: "none" });
    expect(refused.status).toBe(404);
    // The trouble meets one call only: the first try gets the 503, and the next one with the same
    // key goes through.
    service.trouble.call({ operation: "session.CreateSession", status: 503 });
    expect((await call("k1", "/v1/sessions", {})).status).toBe(503);
    expect((await call("k1", "/v1/sessions", {})).status).toBe(200);
    expect(sessions()).toBe(1);
  });

  test("brings the answer that was lost on the way", async () => {
    const { call, sessions, service } = await openSession();
    // The session is created before the connection is cut, so the caller sees an error although
    // the call had its effect.
    service.trouble.call({ operation: "*", cut: true, afterEffect: true });
    await expect(call("k1", "/v1/sessions", {})).rejects.toThrow();
    expect(sessions()).toBe(1);
    expect((await call("k1", "/v1/sessions", {})).status).toBe(200);
    // Still one session: the repeat brought the kept answer and didn't run the call again.
    expect(sessions()).toBe(1);
  });
});
