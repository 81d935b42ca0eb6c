import type { OperationId, PendingId } from "./operations";

/** A word of a value set, or one that a newer service has added to it. */
export type Open<Values extends readonly string[]> = Values[number] | (string & {});

/** No parameters beside those of the path, or a reply that tells nothing. */
export type Empty = Record<never, never>;

/** Which part of a long list is wanted. */
export type Page = { cursor?: string; limit?: number };

/** What an operation is asked, beside the parameters of its path, and what it answers. */
type Signature = { params: object; reply: object };

export type Entry<Types extends Signature = Signature> = {
  /** A reply that lacks one of these fields is of no use, and its call fails. */
  readonly needs: readonly string[];
  /** Only for the compiler. */
  readonly types?: Types;
};

/** A module's entries satisfy this, so that an id that the catalogue lacks is a type error. */
export type Entries = { readonly [Id in OperationId | PendingId]?: Entry };

type RequiredField<Reply> = {
  [Field in keyof Reply & string]-?: undefined extends Reply[Field] ? never : Field;
}[keyof Reply & string];

type Needs<Field> = [Field] extends [never] ? [] : [Field, ...Field[]];

/** Declares an operation. If its reply has required fields, name those that it is useless without. */
export function entry<Types extends Signature>(
  ...needs: Needs<RequiredField<Types["reply"]>>
): Entry<Types> {
  return { needs };
}
