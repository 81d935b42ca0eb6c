import { render } from "@testing/render";
import { act } from "react";
import { expect, test } from "vitest";
import { createStore } from "zustand/vanilla";
import { createStreamingStore } from "@/core/stores/streamingStore";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import { useQueuedMessages } from "./useQueuedMessages";

function openChat() {
  const streaming = createStreamingStore();
  const outbox = createStore(() => ({ bySession: {} }));
  const queue = { atService: ["a", "b"] };
  let reconnect = (_status: string) => {};
  const services = {
    api: {
      call: async () => ({ items: queue.atService.map((clientMsgId) => ({ clientMsgId })) }),
    },
    outbox: { store: outbox },
    realtime: {
      onStatusChange(listener: typeof reconnect) {
        reconnect = listener;
        return () => {};
      },
    },
    stores: { streaming },
  } as unknown as Services;

  const report = (...ids: string[]) =>
    act(async () => {
      const items = ids.map((clientMsgId) => ({ clientMsgId }));
      streaming.setState({ queueBySession: { s: { items } } });
    });
  const unsent = (...ids: string[]) =>
    act(async () => {
      outbox.setState({ bySession: { s: ids.map((clientMsgId) => ({ clientMsgId })) } });
    });
  const comeBack = () => act(async () => reconnect("open"));
  return { services, queue, report, unsent, comeBack };
}

function Queue() {
  const ids = useQueuedMessages("s", true).map((message) => message.clientMsgId);
  return <p>{ids.join(" ")}</p>;
}

test("whatever is newer holds: what the service reported, or what it answered since", async () => {
  const { services, queue, report, unsent, comeBack } = openChat();
  const { host } = await render(
    <ServicesProvider value={services}>
      <Queue />
    </ServicesProvider>,
  );
  expect(host.textContent).toBe("a b");
  await report("b");
  expect(host.textContent).toBe("b");

  // The agent took the message while nobody could be told.
  queue.atService = [];
  await comeBack();
  expect(host.textContent).toBe("");

  // A message goes into the queue: it stands in the chat once, also when no report of it comes.
  await unsent("c");
  queue.atService = ["c"];
  await comeBack();
  expect(host.textContent).toBe("");
  await unsent();
  expect(host.textContent).toBe("c");
});
