import { Listeners } from "../listeners";
import type { ConnectionInfo, ConnectionStatus } from "./realtimeOptions";

/** What the client says of its connection to whoever shows it. Listeners hear only of real changes. */
export class ConnectionReport {
  readonly statusListeners = new Listeners<ConnectionStatus>();
  readonly infoListeners = new Listeners<ConnectionInfo>();
  info: ConnectionInfo = {
    status: "closed",
    network: "unknown",
    attempt: 0,
    paused: false,
    returning: false,
  };
  status: ConnectionStatus = "closed";

  /** `facts` gives everything but the status, as it stands when it is asked. */
  constructor(private readonly facts: () => Omit<ConnectionInfo, "status">) {}

  setStatus(status: ConnectionStatus): void {
    if (status !== this.status) {
      this.status = status;
      this.statusListeners.call(status);
    }
    this.update();
  }

  update(): void {
    const info: ConnectionInfo = { status: this.status, ...this.facts() };
    const fields = Object.keys(info) as (keyof ConnectionInfo)[];
    if (fields.every((field) => info[field] === this.info[field])) return;
    this.info = info;
    this.infoListeners.call(info);
  }
}
