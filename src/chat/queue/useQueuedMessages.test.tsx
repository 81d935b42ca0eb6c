import { renderWithService } from "@testing/renderWithService";
import type { TestApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { useStore } from "zustand";
import { keyed } from "@/core/keyed";
import { selectOutbox } from "@/core/outbox/outbox";
import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import { useServices } from "@/services/useServices";
import { setSessionRows } from "@/timeline/rows/rowsStore";
import { tailItems } from "../list/tailItems";
import { useQueuedMessages } from "./useQueuedMessages";

/** Changes the queue at the service without telling the client. */
function setQueue({ service }: Pick<TestApp, "service">, ids: string[]) {
  const { queue } = service.sessions.get("usr_mara", "s");
  queue.length = 0;
  for (const clientMsgId of ids) queue.push({ clientMsgId, text: "", state: "active" });
}

async function openChat() {
  const app = await renderWithService(<Tail />, {
    prepare(app) {
      app.service.sessions.add("usr_mara", { session_id: "s", state: "running" });
      setQueue(app, ["a", "b"]);
    },
  });
  const { settle } = app;
  const { outbox, realtime, stores } = app.services;

  const atService = (...ids: string[]) => setQueue(app, ids);
  const report = (...ids: string[]) =>
    settle(() => {
      const items = ids.map((clientMsgId) => ({ clientMsgId }));
      stores.streaming.setState({ queueBySession: keyed({ s: { items } }) });
    });
  const unsent = (status: string, ...ids: string[]) =>
    settle(() => {
      const entries = ids.map((clientMsgId) => ({ clientMsgId, status }) as OutboxEntry);
      outbox.store.setState({ bySession: keyed({ s: entries }) });
    });
  const begun = (clientMsgId: string) =>
    settle(() =>
      setSessionRows(stores.rows, "s", [
        { key: "k", kind: "user", turnId: "1", text: "", clientMsgId },
      ]),
    );
  const comeBack = () => settle(() => realtime.open());
  const send = (clientMsgId: string) =>
    settle(() => void outbox.send("s", clientMsgId, clientMsgId));
  return { ...app, atService, report, unsent, begun, comeBack, send };
}

function Tail() {
  const outbox = useStore(useServices().outbox.store, selectOutbox("s"));
  const { queue } = useQueuedMessages("s", true);
  const items = tailItems({ outbox, queue, summary: false, previews: [], paused: false });
  return <p>{items.map(({ key }) => key.replace("tail:", "")).join(" ")}</p>;
}

test("whatever is newer holds: what the service reported, or what it answered since", async () => {
  const { host, atService, report, unsent, comeBack } = await openChat();
  expect(host.textContent).toBe("q:a q:b");
  await report("b");
  expect(host.textContent).toBe("q:b");

  // The agent took the message while nobody could be told.
  atService();
  await comeBack();
  expect(host.textContent).toBe("");

  // A message goes into the queue, and no report of it comes.
  await unsent("sending", "c");
  expect(host.textContent).toBe("out:c");
  atService("c");
  await unsent("sending");
  expect(host.textContent).toBe("q:c");
});

test("an answer from before doesn’t bring back what was taken out since", async () => {
  const { host, service, services, settle, comeBack, unsent } = await openChat();
  const held = { hold: true, afterEffect: true };
  service.trouble.call({ operation: "session.ListQueuedMessages", times: 2, ...held });
  await comeBack();
  const message = { session_id: "s", clientMsgId: "a" };
  await settle(() => services.api.call("session.WithdrawQueuedMessage", message));
  await unsent("sending", "c");
  await unsent("sending");
  expect(service.trouble.holding).toBe(2);
  await settle(() => service.trouble.release());
  expect(host.textContent).toBe("q:b");
});

test("a message stays in sight on its way into the queue", async () => {
  const { host, service, send } = await openChat();
  service.trouble.call({ operation: "session.ListQueuedMessages", hold: true });
  await send("c");
  expect(host.textContent).toBe("q:a q:b q:c");
});

test("a message in the queue stands once, though the reply to sending it was lost", async () => {
  const { host, atService, report, unsent } = await openChat();
  atService("c");
  await unsent("sending", "c");
  await report("c");
  expect(host.textContent).toBe("q:c");
  await unsent("failed", "c");
  expect(host.textContent).toBe("q:c");
  await report();
  expect(host.textContent).toBe("");
});

test("a message that the log already has no longer counts as queued", async () => {
  const { host, begun } = await openChat();
  await begun("a");
  expect(host.textContent).toBe("q:b");
});
