/*
 * Keeps track of one user's current chat with the assistant and decides whether a question is
 * taken at all. A question that passes the availability check finds or creates a session and goes
 * to the agent with a script from scriptFor. Only the id of the current chat is held here; the
 * chats themselves lie in the service's session store and are picked out by their surface. The
 * status is worked out afresh at every call, from the override if there is one and otherwise from
 * the account's plan.
 */
import type { AssistantSession, AssistantStatus } from "@/core/contract/assistant";
import type { Session } from "@/core/contract/session";
import type { Account } from "../accounts/accounts";
import { isoTime } from "../clock";
import { type Language, type Pair, writtenIn } from "../language";
import type { LocalService } from "../localService";
import { placeIn, sessionDefaults } from "../sessions/newSession";
import { scriptFor } from "./topics";

const GUIDANCE: Readonly<Record<string, Pair>> = {
  no_subscription: {
    en: "It comes with the Plus plan. You can get Plus in the desktop app.",
    zh: "它包含在 Plus 套餐里。你可以在桌面客户端中订阅 Plus。",
  },
  quota_exhausted: {
    en: "Sessions go on with your own keys and subscriptions, if you have any.",
    zh: "如果你有自己的密钥或订阅，会话可以继续使用它们。",
  },
};

/** One user's chats with the assistant. They are sessions like any other, and no list shows them. */
export class Assistant {
  private current: string | undefined;
  /** Replaces what follows from the account. */
  reason: string | undefined;

  constructor(
    private readonly service: LocalService,
    private readonly account: Account,
  ) {}

  status(language: Language = "en"): AssistantStatus {
    // The override wins over the plan, and undefined hands the decision back to it.
    const reason = this.reason ?? this.unavailable;
    // A reason that has no entry in the table still makes the assistant unavailable, just without
    // guidance.
    const guidance = GUIDANCE[reason ?? ""]?.[language];
    return {
      available: !reason,
      reason,
      static_guidance: guidance ? [guidance] : undefined,
      session_id: this.current,
    };
  }

  ask(question: string, clientMsgId: string): { session_id?: string; status: AssistantStatus } {
    const { sessions, agent, random } = this.service;
    const language = writtenIn(question);
    // A question that is turned away creates no session. It gets the id of the current chat, if
    // there is one, and guidance in the question's own language.
    if (!this.status().available) {
      return { session_id: this.current, status: this.status(language) };
    }
    const { user_id } = this.account;
    // An id that the store doesn't find for this user leads to a new session too, titled with this
    // question.
    const session =
      sessions.find(user_id, this.current ?? "") ??
      sessions.add(user_id, this.newRecord(random.id("ses"), question));
    this.current = session.id;
    // A repeated clientMsgId is not sent again, so a retry gets the same session and no second
    // answer.
    if (!session.accepted.has(clientMsgId)) {
      session.scriptFor = (text) => scriptFor(this.service, this.account, text);
      session.accepted.set(clientMsgId, agent.send(session, { clientMsgId, text: question }));
    }
    return { session_id: session.id, status: this.status(language) };
  }

  reset(language?: Language): AssistantStatus {
    // Forgets only the id. The old session stays in the store and among the chats, and the next
    // question opens a new one.
    this.current = undefined;
    return this.status(language);
  }

  /** The latest first. */
  get chats(): AssistantSession[] {
    return this.service.sessions
      .ownedBy(this.account.user_id)
      .map(({ record }) => record)
      .filter(({ surface }) => surface === "assistant")
      .map(({ session_id, title, last_activity_at }) => ({
        session_id,
        title,
        last_active_at: last_activity_at,
      }))
      .sort((a, b) => (b.last_active_at ?? "").localeCompare(a.last_active_at ?? ""));
  }

  /** What every chat's record says. Its title is the first question. */
  newRecord(id: string, question: string): Session {
    const { projects, clock } = this.service;
    const own = projects.ownedBy(this.account.user_id);
    const project_id = own.find(({ purpose }) => purpose === "assistant")?.project_id;
    return {
      ...sessionDefaults(this.account, id, isoTime(clock.wall())),
      title: question,
      surface: "assistant",
      origin: "assistant",
      ...placeIn(project_id),
    };
  }

  private get unavailable(): string | undefined {
    const { paid, usedUp } = this.service.plan.of(this.account.user_id);
    // Payment is looked at first, so an account that is both unpaid and used up reports
    // no_subscription.
    if (!paid) return "no_subscription";
    return usedUp ? "quota_exhausted" : undefined;
  }
}
