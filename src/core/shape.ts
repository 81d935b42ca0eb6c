import { isRecord } from "./contract/outsideData";
import { type Keyed, keyed } from "./keyed";

/**
 * What kind of thing each field of `T` holds. The compiler asks for every field, so a shape can't
 * fall behind its type. Flags take "any": they are only ever tested for truth.
 */
export type Shape<T> = unknown extends T
  ? "any"
  : [T] extends [boolean]
    ? "any"
    : [T] extends [string]
      ? "text"
      : [T] extends [number]
        ? "number"
        : [T] extends [readonly (infer Entry)[]]
          ? readonly [Shape<Entry>]
          : { readonly [Field in keyof T]-?: Shape<Exclude<T[Field], undefined | null>> };

export type AnyShape =
  "any" | "text" | "number" | readonly [AnyShape] | { readonly [field: string]: AnyShape };

/** Gives the value as far as it fits a shape, and undefined when it doesn't at all. */
export type ShapeReader = (value: unknown) => unknown;

const any: ShapeReader = (value) => value ?? undefined;
const text: ShapeReader = (value) => (typeof value === "string" ? value : undefined);
const number: ShapeReader = (value) => (typeof value === "number" ? value : undefined);

/**
 * Reads outside data by its shape. At any depth, null and values of the wrong kind count as absent:
 * a record loses such a field, a list such an entry. Fields that the shape doesn't name stay. The
 * data is never changed, and comes back as the same object when all of it fits.
 */
export function shapeReader(shape: AnyShape): ShapeReader {
  if (shape === "any") return any;
  if (shape === "text") return text;
  if (shape === "number") return number;
  if (Array.isArray(shape)) return listReader(shapeReader(shape[0]));
  const fields = Object.entries(shape).filter(([, inner]) => inner !== "any");
  const readers = fields.map(([name, inner]) => [name, shapeReader(inner)] as const);
  return recordReader(keyed(Object.fromEntries(readers)));
}

function listReader(read: ShapeReader): ShapeReader {
  return (value) => {
    if (!Array.isArray(value)) return undefined;
    const entries = value.map(read).filter((entry) => entry !== undefined);
    return value.every((entry, at) => entry === entries[at]) ? value : entries;
  };
}

/** A field without a reader may hold anything. */
function recordReader(readers: Keyed<ShapeReader>): ShapeReader {
  return (value) => {
    if (!isRecord(value)) return undefined;
    let copy: Record<string, unknown> | undefined;
    for (const field in value) {
      const held = value[field];
      const reader = readers[field];
      // Most fields fit, and this runs over every field of a long log.
      if (reader ? reader === text && typeof held === "string" : held !== null) continue;
      const read = reader?.(held);
      if (read === held) continue;
      copy ??= { ...value };
      if (read === undefined) delete copy[field];
      else copy[field] = read;
    }
    return copy ?? value;
  };
}
