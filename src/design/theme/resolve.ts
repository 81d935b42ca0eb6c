import type { Mode } from "./families";

/** One value for light themes, one for dark ones. */
export type ByMode<T> = { readonly light: T; readonly dark: T };

export type Resolve = (reference: string | ByMode<string> | null | undefined) => string | undefined;

type Roles = Readonly<Record<string, string>>;

const own = (record: Roles | null, name: string) =>
  record && Object.hasOwn(record, name) ? record[name] : undefined;

/**
 * Turns the references of design data into values: "@token", "@m3.role", "@glass.role", a literal,
 * or a pair of these by mode. A role that the skin lacks gives undefined, so that the caller's
 * fallback applies.
 */
export function createResolve(
  mode: Mode,
  color: Roles,
  glass: Roles | null,
  m3: Roles | null,
): Resolve {
  return (reference) => {
    const text = typeof reference === "object" ? reference?.[mode] : reference;
    if (!text?.startsWith("@")) return text;
    const name = text.slice(1);
    if (name.startsWith("glass.")) return own(glass, name.slice("glass.".length));
    if (name.startsWith("m3.")) return own(m3, name.slice("m3.".length));
    return own(color, name);
  };
}
