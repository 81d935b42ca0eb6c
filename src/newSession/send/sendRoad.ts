import { createStore } from "zustand/vanilla";
import type { AttachmentRef } from "@/common/files/attachmentUpload";
import { type StagedUploadPorts, uploadAll } from "@/common/files/stagedUpload";
import { within } from "@/core/api/abortable";
import { isNotFound } from "@/core/api/errors";
import { isRefusal, RepeatedWrite } from "@/core/api/repeatedWrite";
import type { ParamsOf } from "@/core/contract/calls";
import { echoedIn, SEND_TIMEOUT_MS } from "@/core/outbox/outbox";
import { SendTimeoutError } from "@/core/outbox/sendFailure";
import { MESSAGE_WITHIN_MS } from "@/core/outbox/sendMessage";
import type { AbortSignalLike, AuthPort, KvStorage, Scheduler } from "@/core/ports";
import type { Translator } from "@/i18n/translator";
import type { StagedAttachment } from "@/services/pickedFile";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import {
  hasConfirmedVmAdmin,
  needsVmAdminFirstConfirm,
} from "@/services/remembered/vmAdminConfirm";
import type { NewSessionRequest } from "../model/newSessionRequest";
import { sendBlockText } from "../place/blockTexts";
import type { SheetChoices } from "../sheetChoices";
import { planGateNotice, planGateText, uploadWhy } from "./failureTexts";

export type FirstMessage = { text: string; files: readonly StagedAttachment[] };

export type SendOutcome =
  | { kind: "sent"; sessionId: string }
  /** The user must first accept the risks of admin access. */
  | { kind: "confirm" }
  | { kind: "failed"; text: string }
  /** There was nothing to send, or it is being sent already. */
  | { kind: "nothing" };

export type SendPorts = StagedUploadPorts & {
  choices: Pick<SheetChoices, "plan" | "settledPlan">;
  storage: KvStorage;
  scheduler: Scheduler;
  randomId(): string;
  userId(): string | null;
  getToken: AuthPort["getToken"];
};

/** So long an unanswered message waits for the service to say whether it has it. */
const LOOK_MS = 10_000;

/** The body of "session.SendMessage". */
export function firstMessageRequest(
  session_id: string,
  clientMsgId: string,
  text: string,
  attachments: readonly AttachmentRef[],
): ParamsOf<"session.SendMessage"> {
  const request: ParamsOf<"session.SendMessage"> = { session_id, clientMsgId };
  if (text) request.text = text;
  if (attachments.length > 0) request.attachments = [...attachments];
  return request;
}

/**
 * Like any other message, the first doesn't go out by itself long after its press: the phone has slept
 * meanwhile. Large files may take longer on a slow line, so only a pause counts in which nothing moved.
 */
class Pace {
  private movedAt = Date.now();
  private late = false;

  readonly step = () => {
    const now = Date.now();
    this.late ||= now - this.movedAt > MESSAGE_WITHIN_MS;
    this.movedAt = now;
  };

  check(): void {
    this.step();
    if (this.late) throw new SendTimeoutError();
  }
}

/** A session that waits for its first message, and what it has been given so far. */
type Begun = {
  readonly id: string;
  /** The choices that it was made for. */
  readonly chosen: string;
  readonly uploaded: Map<string, AttachmentRef>;
  clientMsgId?: string;
  /** The message that may have arrived under an id without our hearing of it. */
  maybeDelivered?: string;
};

/**
 * Takes one sheet to one running session: creates it, uploads the files, sends the message. What an
 * attempt has finished stays done, so the next one goes on from there and repeats nothing.
 */
export class SendRoad {
  readonly store = createStore(() => ({
    /** It stays busy after a success, while the sheet goes away. */
    busy: false,
    /** The message may have arrived, so where and how it runs can't be changed any more. */
    settled: false,
  }));
  private begun?: Begun;
  private readonly creation: RepeatedWrite;
  private awaitsConfirmation = false;

  constructor(private readonly ports: SendPorts) {
    this.creation = new RepeatedWrite({ randomId: ports.randomId, now: Date.now });
  }

  /**
   * Never rejects. The callback `take` returns the message, and may first wait for the last spoken
   * words.
   */
  async send(
    take: () => FirstMessage | Promise<FirstMessage>,
    translator: Translator,
  ): Promise<SendOutcome> {
    if (this.store.getState().busy) return { kind: "nothing" };
    this.store.setState({ busy: true });
    const pace = new Pace();
    let outcome: SendOutcome;
    try {
      outcome = await this.attempt(await take(), pace, translator);
    } catch (error) {
      this.forgetIfGone(error);
      const notice = planGateNotice(error, this.ports.choices.plan(), this.isSettled());
      const text = notice ? planGateText(notice, translator.t) : translator.errText(error);
      outcome = { kind: "failed", text };
    }
    if (outcome.kind !== "sent") this.store.setState({ busy: false, settled: this.isSettled() });
    return outcome;
  }

  private readonly isSettled = () => this.begun?.maybeDelivered !== undefined;

  /**
   * Called when the sheet regains the focus: whether a send was waiting for the confirmation of
   * admin access, and the user gave it.
   */
  async mayResume(): Promise<boolean> {
    const waited = this.awaitsConfirmation;
    this.awaitsConfirmation = false;
    const userId = this.ports.userId();
    return waited && userId ? hasConfirmedVmAdmin(this.ports.storage, userId) : false;
  }

  private async attempt(
    message: FirstMessage,
    pace: Pace,
    translator: Translator,
  ): Promise<SendOutcome> {
    const { choices } = this.ports;
    const text = message.text.trim();
    if (text === "" && message.files.length === 0) return { kind: "nothing" };

    // The place may change by itself: without a plan, to the user's own device once that is awake.
    const hasChanged = this.begun?.chosen !== choices.plan().chosen;
    if (!this.begun || (hasChanged && !this.isSettled())) {
      const { ctx, sel, chosen, blocked, request } = await choices.settledPlan();
      if (blocked) return { kind: "failed", text: sendBlockText(ctx, sel, blocked, translator.t) };
      this.awaitsConfirmation = sel.host === CLOUD_HOST && (await this.needsConfirmation());
      if (this.awaitsConfirmation) return { kind: "confirm" };
      pace.check();
      this.begun = { id: await this.create(request), chosen, uploaded: new Map() };
    }
    const { begun } = this;

    let attachments: AttachmentRef[];
    try {
      const ports: StagedUploadPorts = {
        ...this.ports,
        put: (url, body, type) => this.ports.put(url, body, type, pace.step),
      };
      attachments = await uploadAll(ports, begun.id, message.files, begun.uploaded);
    } catch (error) {
      this.forgetIfGone(error);
      const why = uploadWhy(error, translator);
      return { kind: "failed", text: translator.tf("Couldn’t upload attachments: {why}", { why }) };
    }

    pace.check();
    await this.deliver(begun, text, attachments);
    return { kind: "sent", sessionId: begun.id };
  }

  /** A session that was deleted meanwhile takes nothing any more. The next attempt begins another. */
  private forgetIfGone(error: unknown): void {
    if (isNotFound(error)) this.begun = undefined;
  }

  private async deliver(begun: Begun, text: string, attachments: readonly AttachmentRef[]) {
    const content = JSON.stringify([text, attachments]);
    const clientMsgId = this.firstMessageId(begun, content);
    const body = firstMessageRequest(begun.id, clientMsgId, text, attachments);
    try {
      await this.within(SEND_TIMEOUT_MS, (signal) =>
        this.ports.api.call("session.SendMessage", body, { signal }),
      );
    } catch (error) {
      if (isRefusal(error)) throw error;
      if (await this.hasArrived(begun.id, clientMsgId)) return;
      begun.maybeDelivered = content;
      throw error;
    }
  }

  /** The reply alone may be lost: whoever locks the phone right after the press has slept over it. */
  private async hasArrived(session_id: string, clientMsgId: string): Promise<boolean> {
    const { messages = [] } = await this.within(LOOK_MS, (signal) =>
      this.ports.api.call("messaging.FetchMessages", { session_id, since_seq: 0 }, { signal }),
    ).catch(() => ({ messages: [] }));
    return echoedIn(messages).has(clientMsgId);
  }

  /** Without a limit the system may send a request again by itself when the phone wakes. */
  private within<Reply>(ms: number, call: (signal: AbortSignalLike) => Promise<Reply>) {
    return within(this.ports.scheduler, ms, call, () => new SendTimeoutError());
  }

  /**
   * The same for every attempt. The service takes each id once, so a change to a message that may
   * have arrived needs a new one.
   */
  private firstMessageId(begun: Begun, content: string): string {
    const { maybeDelivered } = begun;
    if (maybeDelivered !== undefined && maybeDelivered !== content) begun.clientMsgId = undefined;
    begun.clientMsgId ??= this.ports.randomId();
    return begun.clientMsgId;
  }

  /**
   * A check that fails holds nobody back, so it begins only with a token: right after a start that may
   * still be on its way, and get lost with a change of networks. The API client asks for none again; here
   * it is worth a second try, since without the check nobody is told of the risks.
   */
  private async needsConfirmation(): Promise<boolean> {
    const { api, storage, getToken } = this.ports;
    const token = await getToken().catch(getToken);
    return token ? needsVmAdminFirstConfirm(api, storage, token.user_id) : false;
  }

  private async create(request: NewSessionRequest): Promise<string> {
    const { session_id } = await this.creation.send((keyFor) => {
      const idempotencyKey = keyFor(JSON.stringify(request));
      return this.within(SEND_TIMEOUT_MS, (signal) =>
        this.ports.api.call("session.CreateSession", request, { idempotencyKey, signal }),
      );
    });
    return session_id;
  }
}
