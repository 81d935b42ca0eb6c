/*
 * Puts one flag, `alive`, between an app and the runtime and storage it is given. Once the flag
 * falls, callbacks from sockets and the scheduler are dropped, and calls and storage work stay
 * pending. The storage underneath keeps its contents, so a later app over it finds what this one
 * had written.
 */
import type { KvStorage, Runtime } from "@/core/ports";

export type MortalApp = {
  runtime: Runtime;
  storage: KvStorage;
  /** Ends the app as the system does: from one moment to the next, with everything half done. */
  kill(): void;
};

/** What one run of the app reaches the outside through. After its death nothing goes in or out any more. */
export function createMortalApp(runtime: Runtime, storage: KvStorage): MortalApp {
  let alive = true;
  const sockets = new Set<() => void>();
  const { scheduler } = runtime;

  const ifAlive =
    <A extends unknown[]>(run: (...args: A) => void) =>
    (...args: A) => {
      if (alive) run(...args);
    };
  const whileAlive = async <T>(work: () => Promise<T>): Promise<T> => {
    // Code that awaits this neither goes on nor reaches its `catch` or `finally`, whereas a
    // rejection would let a dead app still clean up.
    const never = new Promise<T>(() => {});
    if (!alive) return never;
    try {
      // Work begun before the death is not undone: a `set` under way may still land, and only its
      // outcome is withheld.
      const result = await work();
      return alive ? result : never;
    } catch (error) {
      if (alive) throw error;
      return never;
    }
  };

  return {
    runtime: {
      http: { send: (request) => whileAlive(() => runtime.http.send(request)) },
      socket(url, handlers) {
        const conn = runtime.socket(url, {
          onOpen: ifAlive(handlers.onOpen),
          onMessage: ifAlive(handlers.onMessage),
          onClose: ifAlive(handlers.onClose),
        });
        sockets.add(() => conn.close(1006, ""));
        return conn;
      },
      scheduler: {
        ...scheduler,
        // The flag is read when the callback fires, so timers set before the death fall silent
        // too.
        setTimeout: (run, ms) => scheduler.setTimeout(ifAlive(run), ms),
        frame: (run) => scheduler.frame(ifAlive(run)),
        idle: (run, ms) => scheduler.idle(ifAlive(run), ms),
      },
      randomId: runtime.randomId,
    },
    storage: {
      get: <T>(namespace: string, key: string) => whileAlive(() => storage.get<T>(namespace, key)),
      set: (namespace, key, value) => whileAlive(() => storage.set(namespace, key, value)),
      update: (namespace, key, change) => whileAlive(() => storage.update(namespace, key, change)),
      delete: (namespace, key) => whileAlive(() => storage.delete(namespace, key)),
      keys: (namespace) => whileAlive(() => storage.keys(namespace)),
    },
    kill() {
      // Must come before the closing, or the app would still hear `onClose` from its own end.
      alive = false;
      for (const close of sockets) close();
    },
  };
}
