import { render } from "@testing/render";
import { act } from "react";
import { expect, test } from "vitest";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { keyed } from "@/core/keyed";
import { selectOutbox } from "@/core/outbox/outbox";
import type { OutboxEntry } from "@/core/outbox/outboxEntry";
import { createStreamingStore } from "@/core/stores/streamingStore";
import type { Services } from "@/services/services";
import { ServicesProvider, useServices } from "@/services/useServices";
import { createRowsStore, setSessionRows } from "@/timeline/rows/rowsStore";
import { tailItems } from "../list/tailItems";
import { useQueuedMessages } from "./useQueuedMessages";

async function openChat() {
  const streaming = createStreamingStore();
  const rows = createRowsStore();
  const outbox = createStore(() => ({ bySession: { s: [] as OutboxEntry[] } }));
  const queue = { atService: ["a", "b"] };
  let reconnect = (_status: string) => {};
  const services = {
    api: {
      call: async () => ({ items: queue.atService.map((clientMsgId) => ({ clientMsgId })) }),
    },
    outbox: { store: outbox, remove: () => outbox.setState({ bySession: { s: [] } }) },
    realtime: {
      onStatusChange(listener: typeof reconnect) {
        reconnect = listener;
        return () => {};
      },
    },
    stores: { streaming, rows },
  } as unknown as Services;

  const report = (...ids: string[]) =>
    act(async () => {
      const items = ids.map((clientMsgId) => ({ clientMsgId }));
      streaming.setState({ queueBySession: keyed({ s: { items } }) });
    });
  const unsent = (status: string, ...ids: string[]) =>
    act(async () => {
      const entries = ids.map((clientMsgId) => ({ clientMsgId, status }) as OutboxEntry);
      outbox.setState({ bySession: { s: entries } });
    });
  const begun = (clientMsgId: string) =>
    act(async () =>
      setSessionRows(rows, "s", [{ key: "k", kind: "user", turnId: "1", text: "", clientMsgId }]),
    );
  const comeBack = () => act(async () => reconnect("open"));
  const { host } = await render(
    <ServicesProvider value={services}>
      <Tail />
    </ServicesProvider>,
  );
  return { host, queue, report, unsent, begun, comeBack };
}

function Tail() {
  const outbox = useStore(useServices().outbox.store, selectOutbox("s"));
  const { queue } = useQueuedMessages("s", true);
  const items = tailItems({ outbox, queue, summary: false, previews: [], paused: false });
  return <p>{items.map(({ key }) => key.replace("tail:", "")).join(" ")}</p>;
}

test("whatever is newer holds: what the service reported, or what it answered since", async () => {
  const { host, queue, report, unsent, comeBack } = await openChat();
  expect(host.textContent).toBe("q:a q:b");
  await report("b");
  expect(host.textContent).toBe("q:b");

  // The agent took the message while nobody could be told.
  queue.atService = [];
  await comeBack();
  expect(host.textContent).toBe("");

  // A message goes into the queue, and no report of it comes.
  await unsent("sending", "c");
  expect(host.textContent).toBe("out:c");
  queue.atService = ["c"];
  await unsent("sending");
  expect(host.textContent).toBe("q:c");
});

test("a message in the queue stands once, though the reply to sending it was lost", async () => {
  const { host, queue, report, unsent } = await openChat();
  queue.atService = ["c"];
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
