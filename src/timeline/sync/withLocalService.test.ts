import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { expect, it, vi } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { createClientCore } from "@/core/clientCore";
import { createRowsStore } from "../rows/rowsStore";
import { createSubagentsStore } from "../subagents/subagentsStore";
import { openSessionSync } from "./openSessionSync";

const ID = "s1";

function follow() {
  const { clock, service, runtime, auth, network } = startLocalService({ pace: 1 });
  service.sessions.add("usr_mara", { session_id: ID, state: "idle", control_epoch: 1 });
  const api = createApiClient({
    runtime,
    auth,
    baseUrl: LOCAL_BASE_URL,
    onWritten: () => core.realtime.changed(),
  });
  const core = createClientCore({
    runtime,
    auth,
    api,
    storage: createMemoryStorage(),
    apiBase: LOCAL_BASE_URL,
    deviceId: "device-1",
    clientVersion: "mobile/1.0.0",
    random: () => 0.5,
  });
  const { realtime: client, outbox } = core;
  const stores = { ...core.stores, rows: createRowsStore(), subagents: createSubagentsStore() };
  const { scheduler } = runtime;
  const open = () =>
    openSessionSync({ stores, client, outbox, scheduler, holdBackfillRowsMs: 60_000 }, ID, 0);
  const close = open();
  const rows = () => stores.rows.getState().bySession[ID] ?? [];
  return { clock, service, network, runtime, api, client, outbox, stores, rows, open, close };
}

it("keeps rows, subagents, approvals and live text current while the agent works", async () => {
  const { clock, api, client, outbox, stores, rows, close } = follow();
  void outbox.send(ID, "c1", "look at the checkout");

  const seen: Record<string, unknown[]> = {};
  const see = (what: string, value: unknown) => {
    seen[what] ??= [];
    if (seen[what].length === 0 || seen[what].at(-1) !== value) seen[what].push(value);
  };
  let written = "";
  for (let moment = 0; moment < 600; moment++) {
    await clock.advance(200);
    const [subagent] = stores.subagents.getState().bySession[ID]?.byId.values() ?? [];
    const [answer] = Object.values(stores.streaming.getState().bySession[ID]?.answers ?? {});
    written = answer?.text ?? written;
    see("subagent", subagent?.status);
    const waiting = stores.approvals.getState().pendingBySession[ID] ?? [];
    see("approvals", waiting.length);
    see("approvalRow", rows().find((row) => row.kind === "approval")?.resolved);
    for (const approval_id of waiting) {
      await api.call("session.AnswerApproval", { approval_id, decision: "allow" });
    }
  }
  expect(seen).toEqual({
    subagent: [undefined, "run", "done"],
    approvals: [0, 1, 0],
    approvalRow: [undefined, false, true],
  });

  const answer = rows().findLast((row) => row.kind === "answerChunk");
  expect(written).not.toBe("");
  expect(answer?.markdown.slice(0, written.length)).toBe(written);
  expect(stores.streaming.getState().bySession[ID]).toBeUndefined();
  expect(rows().at(-1)?.kind).toBe("result");
  expect(outbox.list(ID)).toEqual([]);
  close();
  client.close();
});

it("brings messages and answers through a network that lets no socket open", async () => {
  const { clock, service, outbox, stores, rows, close } = follow();
  service.hub.blocked = true;
  await outbox.send(ID, "c1", "write a letter");
  await clock.advance(1000);
  expect(outbox.list(ID)).toEqual([]);
  await clock.advance(120_000);
  expect(rows().at(-1)?.kind).toBe("result");
  expect(stores.sessions.getState().byId[ID]?.state).toBe("idle");
  close();
});

it("shows what came in a long absence as a whole, also if a later part of it fails at first", async () => {
  const { clock, service, client, outbox, stores, rows, close } = follow();
  await clock.advance(1000);
  service.hub.silence();
  service.trouble.call({ operation: "session.SendMessage", cut: true, times: 9 });
  void outbox.send(ID, "c0", "Question 0");
  const session = service.sessions.get("usr_mara", ID);
  for (let turn = 0; turn < 1200; turn += 1) {
    const clientMsgId = `c${turn}`;
    service.sessions.append(session, "message", { role: "user", text: "Question", clientMsgId });
  }
  const shown = new Set<number>();
  const look = () => shown.add(outbox.list(ID).length + rows().length);
  outbox.store.subscribe(look);
  stores.rows.subscribe(look);
  service.trouble.call({ operation: "messaging.FetchMessages", skip: 1, cut: true, times: 9 });
  client.checkAlive("foreground-long");
  await clock.advance(30_000);
  // What was sent just before stays in sight until its row shows with all others.
  expect([...shown]).toEqual([1, 1201, 1200]);
  close();
});

it("asks only once in each try to connect during an outage, also if the app comes back in it", async () => {
  const { clock, network, runtime, client, close } = follow();
  await clock.advance(40_000);
  network.online = false;
  client.checkAlive("foreground-long");
  // Until that has been tried in vain.
  await clock.advance(2000);
  const send = vi.spyOn(runtime.http, "send");
  const socket = vi.spyOn(runtime, "socket");
  await clock.advance(300_000);
  expect(socket.mock.calls.length).toBeGreaterThan(9);
  expect(send.mock.calls.length).toBeLessThan(socket.mock.calls.length + 1);
  close();
});

it.each([
  [
    "a lost connection",
    async ({ service }: ReturnType<typeof follow>) => service.hub.closeAll(1011),
  ],
  [
    "a chat that is opened again",
    async ({ clock, open, close }: ReturnType<typeof follow>) => {
      close();
      await clock.advance(1000);
      open();
    },
  ],
])("shows where a half-written answer has a gap after %s", async (_, leave) => {
  const following = follow();
  const { clock, service, outbox, stores } = following;
  const written = () =>
    Object.values(stores.streaming.getState().bySession[ID]?.answers ?? {})[0]?.text ?? "";
  const writeOn = async (from: number) => {
    while (written().length <= from) await clock.advance(20);
    return written();
  };
  const session = service.sessions.get("usr_mara", ID);
  service.sessions.append(session, "status", { status: "turn_completed" });
  service.hub.piecesOnly = true;
  void outbox.send(ID, "c1", "write a letter");
  const before = await writeOn(100);
  await leave(following);
  const after = await writeOn(before.length + 50);
  const [whole] = [...session.partials.values()];
  const [start, end, ...more] = after.split(" … ");
  expect([start, more]).toEqual([before, []]);
  expect(whole?.payload.text).toContain(end);
  expect(whole?.payload.text).not.toContain(`${before}${end}`);
});
