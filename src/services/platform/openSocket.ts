import { APP_VERSION } from "@/config/appVersion";
import { BRAND } from "@/config/brand";
import type { Runtime } from "@/core/ports";

const NO_CLOSE_CODE = 1006;

/** Phones take headers; browsers pass over them. */
type HeadedSocket = new (
  url: string,
  protocols: undefined,
  options: { headers: Record<string, string> },
) => WebSocket;

// By itself an iPhone's socket names no program, and common firewalls refuse such requests.
const HEADERS = { "User-Agent": `${BRAND.name}/${APP_VERSION}` };

export const openSocket: Runtime["socket"] = (url, handlers) => {
  const Socket: HeadedSocket = WebSocket;
  const socket = new Socket(url, undefined, { headers: HEADERS });
  socket.binaryType = "arraybuffer";
  const decoder = typeof TextDecoder === "function" ? new TextDecoder() : undefined;
  let left: { code: number; reason: string } | undefined;

  // Android goes on connecting after a close, and would keep the connection for good.
  socket.onopen = () => (left ? socket.close(left.code, left.reason) : handlers.onOpen());
  socket.onmessage = ({ data }: { data?: unknown }) => {
    if (typeof data === "string") handlers.onMessage(data);
    else if (decoder && data instanceof ArrayBuffer) handlers.onMessage(decoder.decode(data));
  };
  // An error needs no handler: a close always follows it.
  socket.onclose = ({ code = NO_CLOSE_CODE, reason }) =>
    handlers.onClose({ code, reason: reason ?? "", wasClean: code === 1000 });

  return {
    send(text) {
      if (socket.readyState !== WebSocket.OPEN) throw new Error("socket 未连接");
      socket.send(text);
    },
    close(code, reason) {
      left = { code, reason };
      socket.close(code, reason);
    },
  };
};
