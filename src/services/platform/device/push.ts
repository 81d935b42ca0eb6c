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
  id: string;
  payload: PushData;
  title?: string;
  /** The notification started the app. */
  coldStart?: boolean;
};

export type PushPermission = {
  status: "granted" | "denied" | "undetermined";
  canAskAgain: boolean;
};

export type PushController = {
  /** Null until it was first read. */
  permission(): PushPermission | null;
  subscribe(listener: () => void): () => void;
  refreshPermission(): Promise<PushPermission>;
  requestPermission(): Promise<PushPermission>;
  openSettings(): Promise<void>;
  setBadge(count: number): void;
};

export type PushEvents = {
  onOpen(listener: (event: PushEvent) => void): () => void;
  onReceive(listener: (event: PushEvent) => void): () => void;
};

export type PushPort = { controller: PushController; events: PushEvents };

const DENIED: PushPermission = { status: "denied", canAskAgain: false };

/** Stands in until the app can be notified: no permission, no events. */
export const silentPush: PushPort = {
  controller: {
    permission: () => DENIED,
    subscribe: () => () => {},
    refreshPermission: async () => DENIED,
    requestPermission: async () => DENIED,
    openSettings: async () => {},
    setBadge: () => {},
  },
  events: { onOpen: () => () => {}, onReceive: () => () => {} },
};
