/** Only a type. A spread drops protected members, so `{ ...record }` is no longer a `Keyed`. */
declare class WithoutPrototype {
  protected readonly " withoutPrototype": true;
}

/**
 * A record whose keys come from outside: ids, names, whatever a link or the service says. It has no
 * prototype, so `record[key]` finds nothing under "constructor", and "__proto__" is a key like any
 * other. Only the functions of this file make one; the compiler refuses a literal or a spread.
 */
export type Keyed<T> = Readonly<Record<string, T>> & WithoutPrototype;

/** One that is still being put together. */
export type KeyedDraft<T> = Record<string, T> & WithoutPrototype;

/** A new record with the entries of the one given, if any. */
export function keyed<T>(entries?: Readonly<Record<string, T>>): KeyedDraft<T> {
  return Object.assign(Object.create(null), entries);
}

/** A copy with the value under the key; the record itself when it holds that already. */
export function withKey<T>(record: Keyed<T>, key: string, value: T): Keyed<T> {
  if (record[key] === value) return record;
  const copy = keyed(record);
  copy[key] = value;
  return copy;
}

/** A copy that lacks the key; the record itself when it does already. */
export function withoutKey<T>(record: Keyed<T>, key: string): Keyed<T> {
  if (!(key in record)) return record;
  const copy = keyed(record);
  delete copy[key];
  return copy;
}
