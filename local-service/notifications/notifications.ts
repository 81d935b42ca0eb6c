import type { Notice, NoticesRead, NotificationPreferences } from "@/core/contract/notify";
import { isoTime, type ServiceClock } from "../clock";
import type { Pair } from "../language";
import { PerUser } from "../perUser";
import type { Hub } from "../realtime/hub";
import { type NoticeKind, noticeKinds } from "./noticeKinds";
import { OrderedIds } from "./orderedIds";
import type { Pushes } from "./pushes";

export type NewNotice = Pick<Notice, "ref" | "project_id"> & {
  kind: NoticeKind;
  /** Whom or what it is about, such as the session's title. */
  name: string | Pair;
  /** In place of what its kind says. */
  summary?: Pair;
};

const ALL_ON: Required<NotificationPreferences> = {
  push_enabled: true,
  needs_attention: true,
  task_completed: true,
  task_failed: true,
};

/** Each user's notices and preferences. Every change reaches the user's sockets and phones. */
export class Notifications {
  private readonly notices = new PerUser<Notice[]>(() => []);
  private readonly switches = new PerUser(() => ({ ...ALL_ON }));
  private readonly ids = new OrderedIds("ntf");

  constructor(
    private readonly clock: ServiceClock,
    private readonly hub: Pick<Hub, "tellUser">,
    private readonly pushes: Pushes,
  ) {}

  /** Newest first. */
  of(userId: string): readonly Notice[] {
    return this.notices.of(userId);
  }

  unread(userId: string): readonly Notice[] {
    return this.of(userId).filter(({ read_at }) => !read_at);
  }

  /** For whatever happens anywhere in the service: the user finds it in the inbox, and is alerted. */
  raise(userId: string, wanted: NewNotice): Notice {
    const notice = this.record(userId, wanted, this.clock.wall());
    this.hub.tellUser(userId, "notify.created", notice);
    const { notification_id, ref, kind, category } = notice;
    const { push_enabled, ...switches } = this.preferences(userId);
    if (push_enabled && category && switches[category as keyof typeof switches]) {
      const wb = { notification_id, ref, kind, category, badge: this.unread(userId).length };
      this.pushes.send(userId, { title: textsOf(wanted.name), body: summaryOf(wanted), wb });
    }
    return notice;
  }

  /** Writes a notice down, as one of the past that nobody is told of. */
  record(userId: string, wanted: NewNotice, at: number, read_at?: string): Notice {
    const { kind, ref, project_id, name } = wanted;
    const title = textsOf(name);
    const summary = summaryOf(wanted);
    const notice: Notice = {
      notification_id: this.ids.next(at),
      kind,
      ref,
      project_id,
      category: noticeKinds[kind].category,
      title: title.zh,
      summary: summary.zh,
      title_en: title.en,
      summary_en: summary.en,
      created_at: isoTime(at),
      read_at,
    };
    this.notices.of(userId).push(notice);
    this.notices.of(userId).sort(newestFirst);
    return notice;
  }

  /** Marks by id, by what the notices are about, or all. Gives how many are left. */
  markRead(userId: string, which: Pick<NoticesRead, "notification_ids" | "ref" | "all">): number {
    const { notification_ids = [], ref, all } = which;
    const read = this.unread(userId).filter(
      (notice) =>
        all ||
        notification_ids.includes(notice.notification_id) ||
        (ref !== undefined && notice.ref === ref),
    );
    const read_at = isoTime(this.clock.wall());
    for (const notice of read) notice.read_at = read_at;
    const unread_count = this.unread(userId).length;
    const event: NoticesRead = { ...which, read_at, unread_count };
    this.hub.tellUser(userId, "notify.read", event);
    for (const dismiss_ref of new Set(read.flatMap((notice) => notice.ref ?? []))) {
      this.pushes.send(userId, { wb: { dismiss_ref, badge: unread_count } });
    }
    return unread_count;
  }

  preferences(userId: string): Required<NotificationPreferences> {
    return this.switches.of(userId);
  }

  prefer(userId: string, changed: NotificationPreferences): Required<NotificationPreferences> {
    return Object.assign(this.switches.of(userId), changed);
  }
}

const textsOf = (name: string | Pair): Pair =>
  typeof name === "string" ? { zh: name, en: name } : name;

const summaryOf = ({ kind, summary }: NewNotice): Pair => summary ?? noticeKinds[kind];

/** Clients order them in the same way, so that pages and live notices agree. */
const newestFirst = (a: Notice, b: Notice) => (placeOf(a) < placeOf(b) ? 1 : -1);

const placeOf = ({ created_at, notification_id }: Notice) => `${created_at} ${notification_id}`;
