/** The colour families, in the order in which pickers show them; the first is the default. */
export const FAMILIES = ["midnight", "sand", "iris"] as const;

export type Family = (typeof FAMILIES)[number];
export type Mode = "light" | "dark";
export type Skin = "ios" | "android";

/** One value for each family and mode. */
export type ByFamily<T> = Record<Family, Record<Mode, T>>;

export function byFamily<T>(make: (family: Family, mode: Mode) => T): ByFamily<T> {
  const both = (family: Family) => ({ light: make(family, "light"), dark: make(family, "dark") });
  return { midnight: both("midnight"), sand: both("sand"), iris: both("iris") };
}

/** A row of a colour table: midnight, sand and iris, each light before dark. */
export type FamilyRow = readonly [string, string, string, string, string, string];

/** One column of such a table as a record by name. */
export function column<Name extends string>(
  table: Readonly<Record<Name, FamilyRow>>,
  family: Family,
  mode: Mode,
): Record<Name, string> {
  const at = FAMILIES.indexOf(family) * 2 + (mode === "dark" ? 1 : 0);
  const names = Object.keys(table) as Name[];
  return Object.fromEntries(names.map((name) => [name, table[name][at]])) as Record<Name, string>;
}
