import { keyed } from "@/core/keyed";
import {
  applyApprovalEvents,
  setApprovalAnswering,
  setLocalApprovalNotes,
  setLocalPendingCounts,
} from "@/core/stores/approvalsStore";
import { commitStreaming, createStreamingTracker } from "@/core/stores/commitStreaming";
import { appendEvents } from "@/core/stores/eventsStore";
import { setLocalExecHint } from "@/core/stores/sessionsStore";
import type { Stores } from "@/services/services";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { setSessionRows } from "@/timeline/rows/rowsStore";
import { setSessionSubagents } from "@/timeline/subagents/subagentsStore";
import { eventsOf } from "./sessionLog";

/** By store: how to write something under an id, wherever the store keeps things by id. */
const FILLERS: { [Name in keyof Stores]: (store: Stores[Name], id: string) => void } = {
  sessions(store, id) {
    store.getState().upsertSessions([{ session_id: id, state: "idle" }]);
    setLocalExecHint(store, id, "hint");
  },
  events(store, id) {
    appendEvents(store, id, eventsOf([["message", { role: "user", text: "private" }]]));
  },
  streaming(store, id) {
    const live = [
      { type: "message", payload: { role: "assistant", message_id: id, text: "private" } },
      { type: "thinking", payload: { message_id: id, text: "private" } },
      { type: "status", payload: { status: "queue_changed", queue: { items: [] } } },
    ];
    commitStreaming(store, id, createStreamingTracker(), [], live, 0);
  },
  approvals(store, id) {
    applyApprovalEvents(store, id, eventsOf([["approval", { approval_id: id }]]));
    setApprovalAnswering(store, id, true);
    setLocalApprovalNotes(store, { [id]: [{ id: "n1", afterSeq: 1, msg: "private" }] });
    setLocalPendingCounts(store, { [id]: 1 });
  },
  drawer: (store, id) => store.getState().openTab(id, { type: "files" }),
  account(store, id) {
    const account = store.getState();
    account.setAccount({ status: "signed_in", userId: "usr_1" });
    account.setModelConfig("config");
    account.setBalance(3);
    account.setManifests([]);
    account.setModelChoices(id, "choices");
    account.setCatalogModels(id, "models");
  },
  sidebar: (store, id) => store.setState({ unreadBySession: keyed({ [id]: 2 }) }),
  rows(store, id) {
    const deriver = new RowsDeriver();
    deriver.append(eventsOf([["tool", { tool_call_id: id }]]));
    setSessionRows(store, id, deriver.rows);
  },
  subagents: (store, id) => setSessionSubagents(store, id, { ids: ["t1"], byId: new Map() }),
};

/** Writes to every store under the id. Fails for a store that it can't fill, such as a new one. */
export function fillStores(stores: Stores, id: string): void {
  for (const name of Object.keys(stores) as (keyof Stores)[]) fill(stores, name, id);
}

function fill<Name extends keyof Stores>(stores: Stores, name: Name, id: string): void {
  const before = stores[name].getState();
  FILLERS[name]?.(stores[name], id);
  if (stores[name].getState() === before) throw new Error(`Nothing fills the store "${name}".`);
}
