import { createClock } from "@testing/clock";
import { damagedLogs, EVENT_KINDS } from "@testing/damagedLogs";
import { expect, test } from "vitest";
import type { SessionEvent } from "@/core/contract/session";
import { createCoreStores } from "@/core/stores/coreStores";
import { appendEvents } from "@/core/stores/eventsStore";
import { createRowsStore, selectRows } from "@/timeline/rows/rowsStore";
import { createSubagentsStore } from "@/timeline/subagents/subagentsStore";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import { newestMessage } from "../rows/newestMessage";
import { summaryBefore } from "./answerSummary";
import { navTurns } from "./navTurns";
import { rowFlags } from "./rowFlags";
import { isRunOpen, visibleRows } from "./runRules";
import { timelineData } from "./timelineData";

/** Opens a chat on the log, and does what its screen does with all rows, outside of any row's boundary. */
function openChat(log: readonly SessionEvent[]): void {
  const stores = {
    ...createCoreStores(),
    rows: createRowsStore(),
    subagents: createSubagentsStore(),
  };
  appendEvents(stores.events, "s1", log);
  const thrown: unknown[] = [];
  const client = { subscribeSession: () => () => {} };
  const report = { thrown: (_where: string, error: unknown) => thrown.push(error) };
  openSessionSync({ stores, client, report, scheduler: createClock().scheduler }, "s1", 0)();
  if (thrown.length > 0) throw thrown[0];

  const rows = selectRows("s1")(stores.rows.getState());
  if (rows.length === 0) throw new Error("The chat is empty.");
  timelineData(rows, []);
  visibleRows(rows, (head) => isRunOpen(head, { isLive: false, choices: new Map() }));
  for (const busy of [true, false]) rowFlags(rows, busy);
  for (const row of rows) if (row.kind === "result") summaryBefore(rows, row.key);
  navTurns(rows);
  newestMessage(rows);
}

test.each(EVENT_KINDS)("a chat opens whatever is wrong in one field of %s", (kind) => {
  for (const { name, log } of damagedLogs(kind)) expect(() => openChat(log), name).not.toThrow();
});
