/** The object itself when it has all these values already, else a copy with them. */
export function patched<T extends object>(held: T, patch: Partial<T>): T {
  const keys = Object.keys(patch) as (keyof T)[];
  return keys.every((key) => held[key] === patch[key]) ? held : { ...held, ...patch };
}
