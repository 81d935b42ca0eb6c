import type { CallableId, ParamsOf, ReplyOf } from "@/core/contract/calls";
import type { Account } from "./accounts/accounts";
import type { Language } from "./language";
import type { LocalService } from "./localService";
import type { Params, Sent } from "./params";

/** What a call tells besides its account and its parameters. */
export type Caller = {
  /** Where the service was reached, for replies that hold an address. */
  origin: string;
  /** Where an app in a browser comes from. */
  appOrigin?: string;
  /** On which the caller signed in. */
  deviceId?: string;
  /** What the caller reads. */
  language: Language;
};

/**
 * Does what one operation of the contract asks and returns its reply, or nothing where the reply is
 * empty. A refusal is thrown as a `ServiceError`.
 */
type Operation<Id extends CallableId> = (
  service: LocalService,
  account: Account,
  params: Sent<ParamsOf<Id>>,
  caller: Caller,
) => [keyof ReplyOf<Id>] extends [never] ? void : ReplyOf<Id> | Promise<ReplyOf<Id>>;

/** An operation as the router calls it, which knows ids and names only as texts. */
export type AnyOperation = (
  service: LocalService,
  account: Account,
  params: Params,
  caller: Caller,
) => unknown;

export type Operations = { readonly [Id in CallableId]?: Operation<Id> };

/**
 * Checks a subject's operations against the contract. The type `Operations` alone would let a
 * misspelt optional field through: TypeScript doesn't look for excess properties in what a callback
 * returns. So the replies are inferred, and each is searched for fields that the contract lacks.
 */
export function defineOperations<Given extends Operations>(
  operations: Given & NoInfer<Exact<Given>>,
): Operations {
  return operations;
}

/** Turns each mistake into a type that no function has, and that names it in the error message. */
type Exact<Given> = {
  [Id in keyof Given]: Id extends CallableId
    ? Given[Id] extends (...args: never) => infer Reply
      ? Refuse<StrayFields<Awaited<Reply>, ReplyOf<Id>>>
      : unknown
    : Refuse<Id>;
};

type Refuse<Name> = [Name] extends [never] ? unknown : { notInTheContract: Name };

/** The names of the fields, at any depth, that `Given` has and `Wanted` has not. */
type StrayFields<Given, Wanted> = unknown extends Wanted
  ? never
  : Given extends readonly (infer Item)[]
    ? StrayFields<Item, FieldOf<Wanted, number>>
    : Given extends object
      ? {
          [Name in keyof Given]-?: Name extends NamesOf<Wanted>
            ? StrayFields<Given[Name], FieldOf<Wanted, Name>>
            : Name;
        }[keyof Given]
      : never;

// Both look into every member of a union, such as that of an optional record.
type NamesOf<Wanted> = Wanted extends object ? keyof Wanted : never;
type FieldOf<Wanted, Name> = Wanted extends object ? Wanted[Name & keyof Wanted] : never;
