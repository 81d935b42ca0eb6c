import { ServiceError } from "./serviceError";

/** Parameters of a call: those of the path, and the query as texts or the JSON body. */
export type Params = Readonly<Record<string, unknown>>;

const refuse = (name: string): never => {
  throw new ServiceError("INVALID_ARGUMENT", { field: name });
};

export function optionalText(params: Params, name: string): string | undefined {
  const value = params[name];
  if (value === undefined || value === null || value === "") return undefined;
  return typeof value === "string" ? value : refuse(name);
}

export function requiredText(params: Params, name: string): string {
  return optionalText(params, name) ?? refuse(name);
}

/** A whole number from `least` up; a query carries it as text. */
export function wholeNumber(params: Params, name: string, fallback: number, least = 0): number {
  const value = params[name];
  if (value === undefined || value === null || value === "") return fallback;
  const number = typeof value === "string" ? Number(value) : value;
  if (typeof number !== "number" || !Number.isInteger(number) || number < least) refuse(name);
  return number as number;
}

/** A time in ISO 8601, as milliseconds since the epoch. */
export function optionalTime(params: Params, name: string): number | undefined {
  const text = optionalText(params, name);
  const at = text === undefined ? undefined : Date.parse(text);
  return Number.isNaN(at) ? refuse(name) : at;
}

export function flag(params: Params, name: string): boolean {
  return params[name] === true || params[name] === "true";
}
