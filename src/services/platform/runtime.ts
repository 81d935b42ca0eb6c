import { randomUUID } from "expo-crypto";
import type { Runtime } from "@/core/ports";
import { httpSend } from "./httpSend";
import { openSocket } from "./openSocket";
import { platformScheduler } from "./scheduler";

/** What the core needs of the phone or the browser. */
export function createMobileRuntime(): Runtime {
  return {
    http: { send: httpSend },
    socket: openSocket,
    scheduler: platformScheduler,
    randomId: () => randomUUID(),
  };
}
