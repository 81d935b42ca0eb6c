import type { LocalPhoneState, LocalPush, LocalPushEvent } from "@/core/contract/localPush";
import { Listeners } from "@/core/listeners";
import { appState } from "../device/appState";
import { sha256Hex } from "../sha256Hex";
import type { SystemNotification } from "./pushNative";

const STARTED_BY = /^#push=(.+)$/;

const notificationOf = ({ id, title, wb }: LocalPush): SystemNotification => ({
  request: { identifier: id, content: { title, data: { wb } } },
});

/** The phone that a browser hasn't. The local service plays its system: it holds the tray and the badge. */
export class LocalPhone {
  readonly received = new Listeners<SystemNotification>();
  readonly opened = new Listeners<SystemNotification>();
  readonly token: Promise<string>;
  private readonly window = crypto.randomUUID();
  private stream?: EventSource;
  private launcher = takeLauncher();

  constructor(
    private readonly service: string,
    deviceId: string,
  ) {
    this.token = sha256Hex(new TextEncoder().encode(deviceId));
    // Without it there is nothing to hear, which is no reason to stop.
    this.token.catch(() => {});
  }

  /** From here on pushes arrive. The stream reconnects by itself. */
  async connect(): Promise<void> {
    const address = await this.address(`events?window=${this.window}`);
    if (this.stream) return;
    const stream = new EventSource(address);
    this.stream = stream;
    const hear = (type: LocalPushEvent, listeners: Listeners<SystemNotification>) =>
      stream.addEventListener(type, ({ data }) => {
        // The stream's own "open", when it has connected, bears none.
        if (data) listeners.call(notificationOf(JSON.parse(data)));
      });
    hear("push", this.received);
    hear("open", this.opened);
    const tellPlace = () => {
      const inFront = appState.current() === "active";
      this.tell({ window: this.window, inFront }).catch(() => {});
    };
    stream.onopen = tellPlace;
    appState.onChange(tellPlace);
  }

  async tell(state: LocalPhoneState): Promise<void> {
    await fetch(await this.address("state"), {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(state),
      keepalive: true,
    });
  }

  /** The push that the user has started the app with. */
  async launched(): Promise<SystemNotification | undefined> {
    if (!this.launcher) return undefined;
    const reply = await fetch(await this.address(`pushes/${encodeURIComponent(this.launcher)}`));
    return reply.ok ? notificationOf(await reply.json()) : undefined;
  }

  forgetLaunch(): void {
    this.launcher = undefined;
  }

  private async address(path: string): Promise<string> {
    return `${this.service}/local/push/${await this.token}/${path}`;
  }
}

/** Takes the push out of the address, so that neither the navigator nor a reload finds it there. */
function takeLauncher(): string | undefined {
  const { hash, pathname, search } = window.location;
  const id = STARTED_BY.exec(hash)?.[1];
  if (id) window.history.replaceState(window.history.state, "", pathname + search);
  return id;
}
