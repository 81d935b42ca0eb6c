import { randomUUID } from "node:crypto";

type Listener = (...args: unknown[]) => void;

/** What every module and shared object of Expo inherits: listeners by the name of an event. */
export class EventEmitter {
  private readonly listeners = new Map<string, Set<Listener>>();

  addListener(event: string, listener: Listener) {
    const listeners = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }
  removeListener(event: string, listener: Listener) {
    this.listeners.get(event)?.delete(listener);
  }
  removeAllListeners(event: string) {
    this.listeners.delete(event);
  }
  listenerCount(event: string) {
    return this.listeners.get(event)?.size ?? 0;
  }
  emit(event: string, ...args: unknown[]) {
    for (const listener of [...(this.listeners.get(event) ?? [])]) listener(...args);
  }
}

export class SharedObject extends EventEmitter {
  release() {}
}

/** The global `expo` but for its modules: what they are made of. */
export const expoGlobal = {
  EventEmitter,
  SharedObject,
  SharedRef: class extends SharedObject {},
  NativeModule: class extends EventEmitter {},
  uuidv4: randomUUID,
  getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
};

export const expoModule = (module: object, name: string): object =>
  Object.assign(module instanceof EventEmitter ? module : new EventEmitter(), module, {
    __expo_module_name__: name,
  });
