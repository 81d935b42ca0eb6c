import type { RealtimeFrame } from "@/core/contract/frames";
import type { Runtime, SocketHandlers } from "@/core/ports";

/** One socket of the client, with the test on its other end. */
export type ScriptedSocket = {
  readonly sent: RealtimeFrame[];
  /** How the client closed it. */
  closedWith?: { code: number; reason: string };
  /** Opens it and completes the handshake. */
  accept(data?: Record<string, unknown>): void;
  open(): void;
  say(frame: RealtimeFrame): void;
  sayText(text: string): void;
  drop(code?: number, reason?: string): void;
  /** The frames of one type that the client has sent. */
  framesOf(type: string): RealtimeFrame[];
};

export type ScriptedSockets = {
  socket: Runtime["socket"];
  readonly all: ScriptedSocket[];
  /** The socket opened last. */
  last(): ScriptedSocket;
};

export function createScriptedSockets(): ScriptedSockets {
  const all: ScriptedSocket[] = [];
  return {
    all,
    last() {
      const socket = all.at(-1);
      if (!socket) throw new Error("The client has opened no socket.");
      return socket;
    },
    socket(_url, handlers) {
      const socket = createScriptedSocket(handlers);
      all.push(socket);
      return {
        send: (text) => void socket.sent.push(JSON.parse(text) as RealtimeFrame),
        close: (code, reason) => {
          socket.closedWith = { code, reason };
        },
      };
    },
  };
}

function createScriptedSocket(handlers: SocketHandlers): ScriptedSocket {
  const sent: RealtimeFrame[] = [];
  const socket: ScriptedSocket = {
    sent,
    accept(data = {}) {
      socket.open();
      socket.say({ type: "connected", data });
    },
    open: () => handlers.onOpen(),
    say: (frame) => handlers.onMessage(JSON.stringify(frame)),
    sayText: (text) => handlers.onMessage(text),
    drop: (code = 1006, reason = "") => handlers.onClose({ code, reason, wasClean: code === 1000 }),
    framesOf: (type) => sent.filter((frame) => frame.type === type),
  };
  return socket;
}
