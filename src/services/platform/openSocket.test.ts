import { afterEach, expect, test, vi } from "vitest";
import { openSocket } from "./openSocket";

afterEach(() => vi.unstubAllGlobals());

/** As on Android: a close before the connection stands is forgotten. */
class PhoneSocket {
  static readonly OPEN = 1;
  static last: PhoneSocket;
  readyState = 0;
  closedWith?: number;
  onopen = () => {};
  constructor() {
    PhoneSocket.last = this;
  }
  connect() {
    this.readyState = PhoneSocket.OPEN;
    this.onopen();
  }
  close(code: number) {
    if (this.readyState === PhoneSocket.OPEN) this.closedWith = code;
  }
}

test("a socket that was given up while it connected doesn't stay open", () => {
  vi.stubGlobal("WebSocket", PhoneSocket);
  const onOpen = vi.fn();
  const connection = openSocket("wss://api.example", { onOpen, onMessage() {}, onClose() {} });
  connection.close(4001, "handshake timeout");
  PhoneSocket.last.connect();
  expect(PhoneSocket.last.closedWith).toBe(4001);
  expect(onOpen).not.toHaveBeenCalled();
});
