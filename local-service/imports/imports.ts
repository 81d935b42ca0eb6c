/*
 * Takes a recorded session from announcement to finished session. An import is begun with a size
 * and a digest, receives its bytes from outside, and is committed, which checks the bytes against
 * the announcement and starts a timer. When the timer fires, the package is read and becomes
 * either a session or a failure with a reason. The same record object is updated throughout, so
 * whoever looks an import up sees its present state. Everything is held in memory.
 */
import { createHash, randomUUID } from "node:crypto";
import { ErrorCodeMeta } from "@/core/contract/errorCodes";
import type { SessionImport } from "@/core/contract/sessionImport";
import type { Account } from "../accounts/accounts";
import { userPayload } from "../agent/userMessage";
import { isoTime, type ServiceClock } from "../clock";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";
import { sessionDefaults } from "../sessions/newSession";
import type { Sessions } from "../sessions/sessions";
import { type ImportReason, readPackage, type SessionPackage } from "./sessionPackage";

/**
 * 52,428,800 bytes; a package of exactly this size is still accepted.
 */
const MOST_BYTES = 50 * 1024 * 1024;

/** How long a package is worked on at a human pace. */
const PROCESSING_MS = 4000;

export class ServiceImport {
  /** The secret part of the address that takes the package. */
  readonly writeKey = randomUUID();
  /**
   * Unset until an upload has arrived whole. Another upload before the commit replaces it.
   */
  bytes?: Buffer;

  constructor(
    readonly owner: Account,
    readonly record: SessionImport & { import_id: string },
    readonly announced: { bytes: number; sha256: string },
  ) {}
}

const refusal = (reason: ImportReason, session_id?: string) =>
  new ServiceError(reason === "already_imported" ? "CONFLICT" : "INVALID_ARGUMENT", {
    reason,
    ...(session_id === undefined ? {} : { session_id }),
  });

/** Sessions that were recorded elsewhere, on their way to becoming sessions here. */
export class Imports {
  private readonly all = new Map<string, ServiceImport>();
  dailyLimit = 20;
  /** How the next one ends: for this reason, or never. */
  nextEnd?: ImportReason | "processing";
  /**
   * One entry for each import that passed the checks of its commit, with the day on which it did.
   */
  private readonly started: { ownerId: string; day: string }[] = [];

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    private readonly sessions: Sessions,
    private readonly pace: number,
  ) {}

  remaining(ownerId: string): number {
    const today = this.today();
    const used = this.started.filter((each) => each.ownerId === ownerId && each.day === today);
    // The limit can be lowered during the day: with 5 used and a limit of 3 this gives 0, not -2.
    return Math.max(0, this.dailyLimit - used.length);
  }

  begin(owner: Account, announced: ServiceImport["announced"]): ServiceImport {
    if (announced.bytes > MOST_BYTES) throw refusal("too_large");
    // Looked up before the daily limit, so a user with nothing left today still learns which
    // session the package became.
    const earlier = this.sessionOf(owner.user_id, announced.sha256);
    if (earlier) throw refusal("already_imported", earlier);
    if (this.remaining(owner.user_id) === 0) throw new ServiceError("LIMIT_EXCEEDED");
    const import_id = this.random.id("imp");
    const begun = new ServiceImport(owner, { import_id, status: "pending_upload" }, announced);
    this.all.set(import_id, begun);
    return begun;
  }

  get(ownerId: string, id: string): ServiceImport {
    const found = this.all.get(id);
    // Another user's import gets the same answer as one that doesn't exist, so its id gives
    // nothing away.
    if (!found || found.owner.user_id !== ownerId) throw new ServiceError("NOT_FOUND");
    return found;
  }

  /** The import that an address leads to. */
  unlock(id: string, key: unknown): ServiceImport {
    const found = this.all.get(id);
    if (!found || found.writeKey !== key) throw new ServiceError("NOT_FOUND");
    return found;
  }

  /** Takes what was sent if it is what was announced; the rest happens after the call. */
  commit(one: ServiceImport): void {
    const { bytes, announced, record, owner } = one;
    // A second commit changes nothing: it is not counted again and sets no second timer.
    if (record.status !== "pending_upload") return;
    if (!bytes) throw refusal("not_uploaded");
    if (bytes.length !== announced.bytes) throw refusal("size_mismatch");
    const digest = createHash("sha256").update(bytes).digest("hex");
    if (digest !== announced.sha256) throw refusal("sha256_mismatch");
    // Counted once the upload has proved right, so a refused one costs nothing. A package that
    // turns out to be unreadable later has still used up one of the day.
    this.started.push({ ownerId: owner.user_id, day: this.today() });
    record.status = "processing";
    // Taken and cleared at the commit, not when the timer fires, so it applies to this import and
    // not to the next.
    const end = this.nextEnd;
    this.nextEnd = undefined;
    // No timer is set, so this import stays in "processing".
    if (end === "processing") return;
    // At a pace of 1 this takes 4000 ms, at 0.5 it takes 2000 ms.
    this.clock.scheduler.setTimeout(() => this.finish(one, end), PROCESSING_MS * this.pace);
  }

  private finish({ owner, record, bytes }: ServiceImport, reason?: ImportReason): void {
    // A string is a reason for failure, an object is a package. A reason set in advance wins, and
    // the bytes are then not read.
    const found = reason ?? readPackage(bytes ?? Buffer.of());
    if (typeof found === "string") {
      const error = {
        code: "INVALID_ARGUMENT",
        message: ErrorCodeMeta.INVALID_ARGUMENT.hint,
        details: { reason: found },
      } as const;
      Object.assign(record, { status: "failed", error });
      return;
    }
    // The session exists before the record says "succeeded", so the session_id in it can be
    // followed at once.
    const session_id = this.makeSession(owner, found);
    Object.assign(record, {
      status: "succeeded",
      session_id,
      message_count: found.messages.length,
    });
  }

  private makeSession(owner: Account, { title, messages }: SessionPackage): string {
    // One time for the session and all its messages, since a package carries no times of its own.
    const now = isoTime(this.clock.wall());
    const defaults = sessionDefaults(owner, this.random.id("ses"), now);
    const session = this.sessions.add(owner.user_id, { ...defaults, title });
    // Past events reach nobody as news: the session shows itself with all of them.
    for (const { role, text } of messages) {
      const payload =
        role === "user"
          ? userPayload({ text }, this.random)
          : { role, message_id: this.random.id("msg"), text };
      session.log.append("message", payload, now);
    }
    this.sessions.change(session, {});
    return session.id;
  }

  /** What a package has become, unless that was deleted since. */
  private sessionOf(ownerId: string, sha256: string): string | undefined {
    // An import that is pending or has failed has no session_id and doesn't match, so the same
    // package may be tried again. The same goes for one whose session is no longer found.
    return [...this.all.values()].find(
      ({ owner, announced, record }) =>
        owner.user_id === ownerId &&
        announced.sha256 === sha256 &&
        record.session_id !== undefined &&
        this.sessions.find(ownerId, record.session_id),
    )?.record.session_id;
  }

  /**
   * The date part of the ISO time, such as "2031-05-09". The count starts anew when this text
   * changes, with nothing to reset.
   */
  private today = () => isoTime(this.clock.wall()).slice(0, 10);
}
