import type { LocalPush } from "@/core/contract/localPush";
import type { RegisterPushDeviceRequest } from "@/core/contract/notify";
import type { ServiceClock } from "../clock";
import type { Pair } from "../language";
import { OrderedIds } from "./orderedIds";
import { Phone } from "./phone";

export type PushContent = { title?: Pair; body?: Pair; wb?: unknown };

export type PushDevice = RegisterPushDeviceRequest & {
  userId: string;
  /** Where the app runs, if in a browser. */
  appOrigin?: string;
};

/** The devices that users have registered, and the way of a push to them. */
export class Pushes {
  private readonly byId = new Map<string, PushDevice>();
  private readonly phones = new Map<string, Phone>();
  private readonly sent = new Map<string, LocalPush>();
  private readonly listeners = new Set<() => void>();
  private readonly ids = new OrderedIds("psh");

  constructor(private readonly clock: ServiceClock) {}

  get devices(): readonly PushDevice[] {
    return [...this.byId.values()];
  }

  /** A device belongs to whoever registered it last. */
  register(device: PushDevice): void {
    const before = this.byId.get(device.client_device_id);
    if (before && before.userId !== device.userId) this.unregister(before);
    this.byId.set(device.client_device_id, device);
    this.changed();
  }

  unregister({ userId, client_device_id }: Pick<PushDevice, "userId" | "client_device_id">): void {
    const device = this.byId.get(client_device_id);
    if (device?.userId !== userId) return;
    this.byId.delete(client_device_id);
    // What was this user's must not lie there for the next.
    this.phone(device.apns_token).tray = [];
    this.changed();
  }

  /** The phone that a token leads to. It is there before it is registered. */
  phone(token: string): Phone {
    const phone = this.phones.get(token) ?? new Phone();
    this.phones.set(token, phone);
    return phone;
  }

  /** Reaches every device of the user, in the language that the device has named. */
  send(userId: string, { title, body, wb }: PushContent): void {
    for (const device of this.devices.filter((one) => one.userId === userId)) {
      const language = device.locale?.startsWith("zh") ? "zh" : "en";
      const push: LocalPush = {
        id: this.ids.next(this.clock.wall()),
        title: title?.[language],
        body: body?.[language],
        wb,
      };
      this.sent.set(push.id, push);
      this.phone(device.apns_token).receive(push);
    }
    this.changed();
  }

  /** Also one that has left the tray: the app that it started asks what it was. */
  find(id: string): LocalPush | undefined {
    return this.sent.get(id);
  }

  /** Hears of whatever the tray page shows. */
  listen(listener: () => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  changed(): void {
    for (const listener of this.listeners) listener();
  }
}
