import type { Device } from "./device";
import type { Engine } from "./engine";
import type { Screen } from "./screen";

/** What native modules are given. */
export type NativeSide = {
  readonly device: Device;
  readonly engine: Engine;
  readonly screen: Screen;
  /** Whether its user is at the home screen or in another app. */
  readonly isBehind: boolean;
  /** The link that opened the window. */
  readonly windowLink: string | null;
  /** Sends one of the events that React Native's modules listen to. */
  emit(event: string, ...payload: unknown[]): void;
  /** Does something for the app. Until it is done the app isn't at rest. */
  work<T>(work: () => Promise<T>): Promise<T>;
  /** Notes something that would go wrong on a phone. */
  fault(text: string): void;
};

/** Native modules by the names under which JavaScript asks for them; `undefined` is one that the phone hasn't. */
export type NativeModules = Record<string, object | undefined>;

/** Methods that the app calls and that leave nothing to see. */
export const silent = <Name extends string>(...names: Name[]): Record<Name, () => void> =>
  Object.fromEntries(names.map((name) => [name, () => {}])) as Record<Name, () => void>;

/** The constants of a module, which React Native reads in one of two ways. */
export const constants = <T extends object>(values: T) => ({
  ...values,
  getConstants: () => values,
});

/** Read of anything by promises and printers. A constant in capitals is no loss either. */
const NO_METHOD = /^(then|toJSON|constructor|name|prototype|[$_].*|[A-Z_]+)$/;

/**
 * Asking a module, or an object that it makes, for a method that it lacks is a fault, even where the
 * app catches what follows. What a real one lacks too stands there as `undefined`.
 */
export function whole<T extends object>(name: string, part: T, fault: (text: string) => void): T {
  const classes = new Map<unknown, object>();
  return new Proxy(part, {
    get(target, key) {
      const value = Reflect.get(target, key, target);
      if (typeof key !== "string" || NO_METHOD.test(key)) return value;
      if (!(key in target)) fault(`The pretend ${name} lacks ${key}`);
      if (!isClass(value)) return value;
      const known = classes.get(value) ?? whole(key, value, fault);
      classes.set(value, known);
      return known;
    },
    construct: (target, args, newTarget) =>
      whole(name, Reflect.construct(target as unknown as Class, args, newTarget), fault),
  });
}

type Class = new (...args: unknown[]) => object;

const isClass = (value: unknown): value is Class =>
  typeof value === "function" && /^class\b/.test(Function.prototype.toString.call(value));
