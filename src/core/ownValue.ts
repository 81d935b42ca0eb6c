/**
 * Looks a name from outside up in a table. Plain indexing would also find what every object
 * inherits, such as "constructor".
 */
export function ownValue<T>(table: Readonly<Record<string, T>>, name: string): T | undefined {
  return Object.hasOwn(table, name) ? table[name] : undefined;
}
