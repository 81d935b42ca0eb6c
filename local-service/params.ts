import type { Page } from "@/core/contract/entry";
import { fieldsOf } from "@/core/contract/outsideData";
import { ServiceError } from "./serviceError";

/** Parameters of a call: those of the path, and the query as texts or the JSON body. */
export type Params<Name extends PropertyKey = string> = Readonly<Record<Name, unknown>>;

/**
 * Parameters or a record of the contract as a caller sent them. The names are the contract's, but
 * nobody vouches for the values: read them with the functions below. A query carries `page` flat.
 */
export type Sent<Fields> = Params<
  // An operation without parameters has an index signature, which would admit every name.
  string extends keyof Fields
    ? never
    : keyof Fields | ("page" extends keyof Fields ? keyof Page : never)
>;

/** A record inside the parameters; one without fields if something else was sent. */
export const sentAs = <Fields>(value: unknown) => fieldsOf(value) as Sent<Fields>;

/** The refusal of one parameter. `_params` lets the compiler check its name. */
export function invalid<P>(_params: P, name: keyof P): ServiceError {
  return new ServiceError("INVALID_ARGUMENT", { field: name });
}

const isAbsent = (value: unknown) => value === undefined || value === null || value === "";

export function optionalText<P>(params: P, name: keyof P): string | undefined {
  const value = params[name];
  if (isAbsent(value)) return undefined;
  if (typeof value !== "string") throw invalid(params, name);
  return value;
}

export function requiredText<P>(params: P, name: keyof P): string {
  const text = optionalText(params, name);
  if (text === undefined) throw invalid(params, name);
  return text;
}

export function oneOf<P, const Word>(params: P, name: keyof P, words: readonly Word[]): Word {
  const word = words.find((one) => one === (params[name] as unknown));
  if (word === undefined) throw invalid(params, name);
  return word;
}

/** A whole number from `least` up; a query carries it as text. */
export function wholeNumber<P>(params: P, name: keyof P, fallback: number, least = 0): number {
  const value = params[name];
  if (isAbsent(value)) return fallback;
  const number = typeof value === "string" ? Number(value) : value;
  if (typeof number !== "number" || !Number.isInteger(number) || number < least) {
    throw invalid(params, name);
  }
  return number;
}

/** A time in ISO 8601, as milliseconds since the epoch. */
export function optionalTime<P>(params: P, name: keyof P): number | undefined {
  const text = optionalText(params, name);
  const at = text === undefined ? undefined : Date.parse(text);
  if (Number.isNaN(at)) throw invalid(params, name);
  return at;
}

export function flag<P>(params: P, name: keyof P): boolean {
  return params[name] === true || params[name] === "true";
}

/** Empty for whatever is no list. */
export function list<P>(params: P, name: keyof P): readonly unknown[] {
  const value = params[name];
  return Array.isArray(value) ? value : [];
}
