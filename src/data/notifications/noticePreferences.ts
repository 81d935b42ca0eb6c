import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { saveSetting } from "@/core/api/saveSetting";
import type { NotificationPreferences } from "@/core/contract/notify";
import { SerialQueue } from "@/core/serialQueue";
import { signedInService } from "@/services/services";

const FRESH_MS = 30_000;

type Change = { key: keyof NotificationPreferences; value: boolean };

const patchPrefs = (
  record: NotificationPreferences | undefined,
  changes: readonly Change[],
): NotificationPreferences =>
  Object.assign({}, record, ...changes.map(({ key, value }) => ({ [key]: value })));

/**
 * What the user wants to be alerted of: the settings change it, banners go by it. Switches are saved
 * each by itself and show at once; what is being saved lies over the record that the service confirmed.
 * Changes of one switch follow each other, since the service could else get them in another order.
 */
export class NoticePreferences {
  readonly store = createStore<{ record?: NotificationPreferences }>(() => ({}));
  private confirmed?: NotificationPreferences;
  private saving: readonly Change[] = [];
  /** Rises when a switch begins or ends to be saved: a reply from before may lack it. */
  private turn = 0;
  private readonly queues = new Map<Change["key"], SerialQueue>();
  private freshUntil = 0;

  constructor(
    private readonly api: Pick<ApiClient, "call">,
    private readonly now: () => number = Date.now,
  ) {}

  load = async (): Promise<NotificationPreferences> => {
    const { turn } = this;
    const isAlone = this.saving.length === 0;
    const reply = await this.api.call("notify.GetNotificationPreferences", {});
    if (!this.confirmed || (isAlone && turn === this.turn)) this.confirmed = reply;
    this.freshUntil = this.now() + FRESH_MS;
    return this.show();
  };

  /** What the service said a moment ago will do here. The user's own changes count at once. */
  recent = async (): Promise<NotificationPreferences> => {
    const { record } = this.store.getState();
    if (!record) return this.load();
    // What was switched off stays off while the service can't be asked.
    return this.now() < this.freshUntil ? record : this.load().catch(() => this.show());
  };

  /** Takes back this one switch, and fails, if it can't be saved. */
  change = (key: Change["key"], value: boolean): Promise<void> => {
    const change = { key, value };
    this.saving = [...this.saving, change];
    this.turn += 1;
    this.show();
    const queue = this.queues.get(key) ?? new SerialQueue();
    this.queues.set(key, queue);
    return queue.run(() => this.save(change));
  };

  private async save(change: Change): Promise<void> {
    const { key, value } = change;
    const { turn } = this;
    try {
      // Of quick presses on one switch only the last one counts.
      if (this.saving.findLast((one) => one.key === key) !== change) return;
      const reply = await saveSetting({
        save: () => this.api.call("notify.UpdateNotificationPreferences", { [key]: value }),
        read: () => this.api.call("notify.GetNotificationPreferences", {}),
        isSaved: (record) => record[key] === value,
      });
      const isAlone = this.saving.length === 1 && turn === this.turn;
      this.confirmed = isAlone ? reply : patchPrefs(this.confirmed, [change]);
    } finally {
      this.saving = this.saving.filter((one) => one !== change);
      this.turn += 1;
      this.show();
    }
  }

  private show(): NotificationPreferences {
    const record = patchPrefs(this.confirmed, this.saving);
    this.store.setState({ record });
    return record;
  }
}

/** One for each signed-in user. */
export const noticePreferences = signedInService({
  create: ({ api }) => new NoticePreferences(api),
});
