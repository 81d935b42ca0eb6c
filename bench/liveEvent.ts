import { createClock } from "@testing/clock";
import { followLog } from "@testing/followLog";
import { createMemoryStorage } from "@testing/memoryStorage";
import { logEvent, pagesOf } from "@testing/scriptedClient";
import { createScriptedSockets } from "@testing/scriptedSockets";
import type { ApiClient } from "@/core/api/apiClient";
import { createClientCore } from "@/core/clientCore";
import type { Runtime } from "@/core/ports";
import { type Figure, typicalMs } from "./figure";

const LONG = 50_000;
const SHORT = 1000;
const EVENTS = 2000;

export const liveEvent: Figure = {
  name: `one more live event in a session of ${LONG} events`,
  baseline: `in one of ${SHORT}`,
  unit: "ms",
  mostAbove: 1,
  async measure() {
    // The first run also pays for compiling, so it doesn't count.
    await costOfLiveEvent(SHORT);
    const baseline = await costOfLiveEvent(SHORT);
    return { value: await costOfLiveEvent(LONG), baseline };
  },
};

/** From the frame on the socket to the log in the store, each event in an animation frame of its own. */
async function costOfLiveEvent(length: number): Promise<number> {
  const clock = createClock();
  const sockets = createScriptedSockets();
  let drawFrame = () => {};
  const runtime: Runtime = {
    http: { send: () => Promise.reject(new Error("Nothing is fetched but the log.")) },
    socket: sockets.socket,
    scheduler: {
      ...clock.scheduler,
      frame: (run) => {
        drawFrame = run;
      },
    },
    randomId: () => "id",
  };
  const history = Array.from({ length }, (_, index) => logEvent(index + 1));
  const pages = pagesOf(history);
  const api: ApiClient = {
    call: async <T>(_id: string, params?: Record<string, unknown>) =>
      (await pages("s1", Number(params?.since_seq))) as T,
  };
  const core = createClientCore({
    runtime,
    api,
    storage: createMemoryStorage(),
    apiBase: "http://service.test",
    deviceId: "bench",
    clientVersion: "mobile/1.0.0",
    auth: { getToken: async () => null, onUnauthenticated() {} },
  });
  followLog(core, runtime.scheduler, "s1");
  while (core.realtime.lastSeq("s1") !== length) await clock.settle();
  drawFrame();
  sockets.last().accept();

  const ms = typicalMs(EVENTS, (index) => {
    const event = { stream: "persistent", ...logEvent(length + index + 1) };
    sockets.last().say({ type: "event", data: event });
    drawFrame();
  });
  const held = core.stores.events.getState().bySession.s1?.bySeq.size;
  if (held !== length + EVENTS) throw new Error(`The store holds ${held} events.`);
  return ms;
}
