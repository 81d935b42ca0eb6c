import type {
  RegisterPushDeviceRequest,
  UnregisterPushDeviceRequest,
} from "@/core/contract/notify";

/** What the service says with a notification. */
export type PushData = {
  notification_id?: string;
  /** The notice's target. */
  ref?: string;
  kind?: string;
  category?: string;
  count?: number;
  /** Takes the notifications of this target away. */
  dismiss_ref?: string;
  badge?: number;
};

export type PushEvent = {
  /** The system's id of the notification. */
  id: string;
  payload: PushData;
  title?: string;
  /** Only of an opened one: whether it started the app. */
  coldStart?: boolean;
};

/** One that the system still shows outside the app. */
export type ShownPush = {
  payload: PushData;
  dismiss(): void;
};

export type PushPermission = {
  status: "granted" | "denied" | "undetermined";
  /** Whether asking would show the system's question. */
  canAskAgain: boolean;
};

/** What the service learns of this device beside its address for pushes. */
export type PushDeviceInfo = {
  clientDeviceId: string;
  bundleId: string;
  environment: RegisterPushDeviceRequest["environment"];
  deviceName: string;
  appVersion: string;
  /** The device's first language, read at each registration. */
  locale: () => string | undefined;
};

/** The service's side of a registration. */
export type PushBinding = {
  register(request: RegisterPushDeviceRequest): Promise<unknown>;
  unregister(request: UnregisterPushDeviceRequest): Promise<unknown>;
};

export type PushController = {
  /** Whether the service can push to this kind of device. */
  readonly remotePush: boolean;
  /** Null until it was first read; the same object until it changes. */
  permission(): PushPermission | null;
  subscribe(listener: () => void): () => void;
  refreshPermission(): Promise<PushPermission>;
  /** Shows the system's question, if that can still change anything. */
  requestPermission(): Promise<PushPermission>;
  openSettings(): Promise<void>;
  /** The number at the app's icon. Only with the permission. */
  setBadge(count: number): void;
  bind(binding: PushBinding): void;
  start(): Promise<void>;
  /** Ends when every registration that is due by now has ended. */
  idle(): Promise<void>;
};

export type PushEvents = {
  emitOpen(event: PushEvent): void;
  /** The first listener also gets what was opened before there was any. */
  onOpen(listener: (event: PushEvent) => void): () => void;
  emitReceive(event: PushEvent): void;
  onReceive(listener: (event: PushEvent) => void): () => void;
};

export type PushPort = {
  controller: Omit<PushController, "idle">;
  events: Pick<PushEvents, "onOpen" | "onReceive">;
  shown(): Promise<readonly ShownPush[]>;
};
