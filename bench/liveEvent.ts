import { createScriptedClient, pagesOf } from "@testing/scriptedClient";
import { sessionLog } from "@testing/sessionLog";
import { createCoreStores } from "@/core/stores/coreStores";
import { createRowsStore } from "@/timeline/rows/rowsStore";
import { createSubagentsStore } from "@/timeline/subagents/subagentsStore";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import { byTurns, type Figure, type Measured } from "./figure";

const LONG = 50_000;
const LIVE = 2000;

export const liveEvent: Figure = {
  name: `one more live event, with its rows, in a session of ${LONG} events`,
  baseline: "looking once at each of its events",
  unit: "ms",
  mostTimes: 3,
  mostTimesWithoutJit: 3,
  measure: () => costOfLiveEvent(LONG),
};

/** From the frame on the socket to the rows in their store, each event in an animation frame of its own. */
async function costOfLiveEvent(length: number): Promise<Measured> {
  const log = sessionLog({ events: length + LIVE });
  const { client, clock, connect } = createScriptedClient({
    fetchSince: pagesOf(log.slice(0, length)),
  });
  const stores = {
    ...createCoreStores(),
    rows: createRowsStore(),
    subagents: createSubagentsStore(),
  };
  let drawFrame = () => {};
  const scheduler = {
    ...clock.scheduler,
    frame: (run: () => void) => {
      drawFrame = run;
    },
  };
  openSessionSync({ stores, scheduler, client }, "s1", 0);
  const socket = await connect();
  while (client.lastSeq("s1") !== length) await clock.settle();
  drawFrame();

  let looked = 0;
  let next = length;
  const times = byTurns(
    { turns: LIVE / 20, runs: 20 },
    () => {
      socket.say({ type: "event", data: { stream: "persistent", ...log[next++] } });
      drawFrame();
    },
    () => {
      for (const event of log) looked += event.seq;
    },
  );
  const held = stores.events.getState().bySession.s1?.bySeq.size;
  const rows = stores.rows.getState().bySession.s1?.length;
  if (held !== log.length || !rows || !looked)
    throw new Error(`The stores hold ${held} events, ${rows} rows.`);
  return times;
}
