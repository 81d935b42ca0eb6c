import type { FetchMessagesResponse } from "@/core/contract/messaging";
import type { SessionEvent } from "@/core/contract/session";
import { RealtimeClient } from "@/core/realtime/realtimeClient";
import type { RealtimeClientOptions } from "@/core/realtime/realtimeOptions";
import { createClock } from "./clock";
import { createScriptedSockets } from "./scriptedSockets";

/** A realtime client that knows no service but the test, with every random draw in the middle. */
export function createScriptedClient(options: Partial<RealtimeClientOptions> = {}) {
  const clock = createClock();
  const sockets = createScriptedSockets();
  const client = new RealtimeClient({
    runtime: { socket: sockets.socket, scheduler: clock.scheduler },
    url: "ws://service.test/v1/ws",
    token: async () => "token",
    deviceId: "device",
    clientVersion: "mobile/1.0.0",
    fetchSince: async () => ({ messages: [] }),
    random: () => 0.5,
    wallNow: clock.wall,
    ...options,
  });
  return {
    client,
    clock,
    sockets,
    /** Opens the client and completes the handshake. */
    async connect(data?: Record<string, unknown>) {
      client.open();
      await clock.settle();
      sockets.last().accept(data);
      return sockets.last();
    },
  };
}

export function logEvent(seq: number, sessionId = "s1"): SessionEvent {
  return {
    session_id: sessionId,
    seq,
    type: "message",
    payload: { text: `event ${seq}` },
    created_at: "2026-03-02T09:00:00.000Z",
  };
}

/** Answers as the service does from a log that the test may change meanwhile. */
export function pagesOf(log: SessionEvent[], limit = 500) {
  return async (_sessionId: string, since: number): Promise<FetchMessagesResponse> => {
    const rest = log.filter((event) => event.seq > since);
    return { messages: rest.slice(0, limit), has_more: rest.length > limit };
  };
}
