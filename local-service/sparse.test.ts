/*
 * Compares a reply and a realtime frame about the same session with the record that the service
 * holds, to show that both leave out the same fields and keep the telling ones.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { Session } from "@/core/contract/session";

test("replies and frames leave out what is false, 0 or empty, unless that tells something", async () => {
  const { service, runtime, auth } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const session = service.sessions.get("usr_mara", "ses_choir");
  // Collects the reply first, then the payload of each frame.
  const told: Session[] = [await api.call("session.GetSession", { session_id: session.id })];
  const ears = service.hub.open({
    send: (text) => told.push(JSON.parse(text).data?.payload),
    close: () => {},
  });
  const token = (await auth.getToken())?.access_token;
  ears.receive(JSON.stringify({ type: "connect", data: { token } }));
  const data = { subscriptions: [{ project_id: session.projectId }] };
  ears.receive(JSON.stringify({ type: "subscribe", data }));
  service.sessions.change(session, { auto_resume_on_reconnect: false });

  // The service's own record has both fields, so one that is missing below was left out on the
  // way.
  expect(session.record).toMatchObject({ spawned: false, fork_last_seq: 0 });
  // The last frame is the one that the change above caused.
  const [reply, frame] = [told[0], told.at(-1)];
  for (const record of [reply, frame]) {
    expect(record).toMatchObject({ session_id: session.id, fork_last_seq: 0 });
    expect(record).not.toHaveProperty("spawned");
  }
  // Kept although it is false, since silence would mean that it is on.
  expect(frame).toMatchObject({ auto_resume_on_reconnect: false });
});
