/*
 * Joins notices and pushes to the local service. One Pushes is created and also handed to
 * Notifications, so the routes, the troubles and the notices all work on the same devices and
 * trays. The troubles cause notices or pushes on demand, without a session behind them.
 */
import type { Subject } from "../subject";
import { seedBusyNotices } from "./busyNotices";
import type { NoticeKind } from "./noticeKinds";
import { notificationOperations } from "./notificationOperations";
import { type NewNotice, Notifications } from "./notifications";
import { Pushes } from "./pushes";
import { pushRoutes } from "./pushRoutes";
import { followSessions } from "./sessionNotices";

type NoticeTrouble = Partial<NewNotice> & {
  kind: NoticeKind;
  times?: number;
  afterMs?: number;
  /** The user who signs in unless another is chosen, if not given. */
  user_id?: string;
};

export const notificationsSubject: Subject<{ notifications: Notifications; pushes: Pushes }> = {
  create({ clock, hub }) {
    const pushes = new Pushes(clock);
    return { notifications: new Notifications(clock, hub, pushes), pushes };
  },
  operations: notificationOperations,
  seed: { busy: seedBusyNotices },
  start: followSessions,
  routes: pushRoutes,
  troubles: {
    notice({ accounts, clock, notifications }, wanted: NoticeTrouble) {
      // Takes the settings of the trouble itself out of the request, so that what is left in
      // notice can be passed on as fields of the notice.
      const { times = 1, afterMs = 0, user_id, name = "Corvane", ...notice } = wanted;
      const userId = user_id ?? accounts.all[0]?.user_id ?? "";
      const raise = () => {
        for (let count = 0; count < times; count += 1) {
          notifications.raise(userId, { ...notice, name });
        }
      };
      // Without a delay the notices exist before the call returns. Otherwise one timer raises them
      // together: times 3 with afterMs 500 gives three notices in a single callback.
      if (afterMs > 0) clock.scheduler.setTimeout(raise, afterMs);
      else raise();
    },
    push(
      { accounts, pushes },
      { title, body, wb }: { title?: string; body?: string; wb?: unknown },
    ) {
      // An omitted text stays undefined instead of becoming a pair, so the tray page can still put
      // its own default there.
      const both = (text?: string) => (text === undefined ? undefined : { zh: text, en: text });
      for (const { user_id } of accounts.all) {
        pushes.send(user_id, { title: both(title), body: both(body), wb });
      }
    },
  },
};
