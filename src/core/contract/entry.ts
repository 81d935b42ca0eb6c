import type { OperationId, PendingId } from "./operations";

/** A word of a value set, or one that a newer service has added to it. */
export type Open<Values extends readonly string[]> = Values[number] | (string & {});

/** No parameters beside those of the path, or a reply that tells nothing. */
export type Empty = Record<never, never>;

/** Which part of a long list is wanted. */
export type Page = { cursor?: string; limit?: number };

/** What an operation is asked, beside the parameters of its path, and what it answers. */
type Signature = { params: object; reply: object };

/**
 * Which read goes first when several wait to be sent: 0 for what only adorns a screen, 1 for most, 2 for
 * what a whole screen stays empty without, 3 for what an open chat lacks.
 */
export type Urgency = 0 | 1 | 2 | 3;

export type Entry<Types extends Signature = Signature> = {
  /** A reply that lacks one of these fields is of no use, and its call fails. */
  readonly needs: readonly string[];
  /** What a lost reply means, of all that isn't a GET. */
  readonly write?: "repeatable" | "patient" | "once" | "asksOnly";
  /** The reply comes as it was sent. */
  readonly keepsNulls?: true;
  /** 1 if not given. */
  readonly urgency?: Urgency;
  /** Only for the compiler. */
  readonly types?: Types;
};

/** A module's entries satisfy this, so that an id that the catalogue lacks is a type error. */
export type Entries = { readonly [Id in OperationId | PendingId]?: Entry };

type RequiredField<Reply> = {
  [Field in keyof Reply & string]-?: undefined extends Reply[Field] ? never : Field;
}[keyof Reply & string];

type Needs<Field> = [Field] extends [never] ? [] : [Field, ...Field[]];

const declaring =
  (write?: Entry["write"]) =>
  <Types extends Signature>(...needs: Needs<RequiredField<Types["reply"]>>): Entry<Types> => ({
    needs,
    write,
  });

/**
 * Declares an operation that reads. If its reply has required fields, name those that it is useless
 * without. All others are declared by one of the functions below, which say what a lost reply means.
 */
export const entry = declaring();

/**
 * A write that is neither done twice nor reported as a failure if its reply alone is lost: it goes
 * again under the same key, also when the user asks once more.
 */
export const repeatable = declaring("repeatable");

/**
 * The same for a step of something that goes on by itself, such as an upload: it is still right when the
 * phone wakes hours later. Any other write fails if it couldn't go out soon.
 */
export const patient = declaring("patient");

/**
 * A write that the client sends only once. Most set a value: a late repetition would put back what the
 * user has changed since. The others say why at their entry.
 */
export const once = declaring("once");

/** A POST that changes nothing: it asks or opens. */
export const asksOnly = declaring("asksOnly");

/** For a record that is written back whole. */
export const keepsNulls = <Types extends Signature>(operation: Entry<Types>): Entry<Types> => ({
  ...operation,
  keepsNulls: true,
});

/** For a read without which a whole screen stays empty. */
export const urgent = <Types extends Signature>(operation: Entry<Types>): Entry<Types> => ({
  ...operation,
  urgency: 2,
});

/** For the log of a chat, which shows what isn't so until it has caught up. */
export const mostUrgent = <Types extends Signature>(operation: Entry<Types>): Entry<Types> => ({
  ...operation,
  urgency: 3,
});
