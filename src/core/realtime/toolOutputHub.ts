import {
  type RealtimeErrorData,
  type RealtimeEvent,
  type RealtimeFrame,
  type ToolOutputChunk,
  type ToolOutputRef,
  toolOutputChunk,
} from "../contract/frames";
import { callOut } from "../listeners";
import type { Scheduler } from "../ports";
import { Timer } from "../timer";
import { utf8Bytes } from "../utf8Bytes";

/** The service ends a subscription that isn't renewed, so it is renewed this often. */
export const TOOL_OUTPUT_RENEW_MS = 30_000;
/** So much output is acknowledged at once … */
export const TOOL_OUTPUT_ACK_BYTES = 32_768;
/** … and less than that so long after its first piece. */
export const TOOL_OUTPUT_ACK_MS = 1000;

/** Errors may still answer so many requests that a later one has replaced. */
const RETIRED_LIMIT = 64;
/** With these the service says that it can't stream this output. */
const UNSUPPORTED_CODES: readonly string[] = ["INVALID_ARGUMENT", "NOT_IMPLEMENTED"];

export type ToolOutputWatcher = {
  /** `offset` says where the piece belongs: after a cut, or for a newcomer, the output starts anew. */
  onChunk(chunk: ToolOutputChunk): void;
  /** This output can't be followed live. */
  onUnsupported?(reason: string): void;
};

export type ToolOutputHub = {
  /** Returns what ends the watching. */
  watch(ref: ToolOutputRef, watcher: ToolOutputWatcher): () => void;
  onConnected(): void;
  onEvent(event: RealtimeEvent): void;
  /** True when the error answered one of the hub's own frames. */
  onError(frameId: string | undefined, error: RealtimeErrorData): boolean;
};

export type ToolOutputPorts = {
  /** False when the frame didn't go out. */
  send(frame: RealtimeFrame): boolean;
  newId(): string;
  scheduler: Scheduler;
};

/** One tool call whose output somebody follows. */
class ToolOutputWatch {
  readonly handlers = new Set<ToolOutputWatcher>();
  /** Just after the last piece that was taken; none until the first. */
  end: number | undefined;
  lastOffset = 0;
  afterSnapshot = false;
  /** The request that the service answers with this output. */
  lastId: string | undefined;
  acked = 0;
  /** The output has ended or can't be streamed. */
  done = false;
  unsupported: string | undefined;
  readonly renewTimer: Timer;
  readonly ackTimer: Timer;

  constructor(
    readonly ref: ToolOutputRef,
    scheduler: Scheduler,
  ) {
    this.renewTimer = new Timer(scheduler);
    this.ackTimer = new Timer(scheduler);
  }

  isNew(chunk: ToolOutputChunk): boolean {
    if (chunk.snapshot) return true;
    if (this.end === undefined) return chunk.offset === 0;
    return this.afterSnapshot ? chunk.offset >= this.end : chunk.offset > this.lastOffset;
  }

  take(chunk: ToolOutputChunk): void {
    this.afterSnapshot = chunk.snapshot === true;
    this.end = chunk.offset + utf8Bytes(chunk.data);
    this.lastOffset = chunk.offset;
  }

  forgetProgress(): void {
    this.end = undefined;
    this.lastOffset = 0;
    this.afterSnapshot = false;
    this.acked = 0;
    this.ackTimer.stop();
  }

  finish(): void {
    this.done = true;
    this.renewTimer.stop();
  }

  stopTimers(): void {
    this.renewTimer.stop();
    this.ackTimer.stop();
  }
}

/** Follows the live output of single tool calls over the client's socket. */
export function createToolOutputHub({ send, newId, scheduler }: ToolOutputPorts): ToolOutputHub {
  const watches = new Map<string, ToolOutputWatch>();
  const keyOfRequest = new Map<string, string>();
  const retired = new Set<string>();

  const keyOf = (ref: ToolOutputRef) => `${ref.session_id}\0${ref.tool_call_id}`;
  const stands = (watch: ToolOutputWatch) => watches.get(keyOf(watch.ref)) === watch;

  const retire = (watch: ToolOutputWatch) => {
    if (watch.lastId === undefined) return;
    keyOfRequest.delete(watch.lastId);
    retired.add(watch.lastId);
    watch.lastId = undefined;
    for (const oldest of retired) {
      if (retired.size <= RETIRED_LIMIT) break;
      retired.delete(oldest);
    }
  };

  const subscribe = (watch: ToolOutputWatch) => {
    watch.renewTimer.stop();
    if (watch.done) return;
    retire(watch);
    const id = newId();
    watch.lastId = id;
    keyOfRequest.set(id, keyOf(watch.ref));
    send({ type: "tool_output_subscribe", id, data: { ...watch.ref } });
    watch.renewTimer.start(TOOL_OUTPUT_RENEW_MS, () => {
      if (stands(watch)) subscribe(watch);
    });
  };

  const acknowledge = (watch: ToolOutputWatch) => {
    watch.ackTimer.stop();
    const { end, acked, ref } = watch;
    if (end === undefined || end <= acked) return;
    const sent = send({ type: "tool_output_ack", data: { ...ref, offset: end } });
    if (sent) watch.acked = end;
  };

  const leave = (watch: ToolOutputWatch, watcher: ToolOutputWatcher) => {
    if (!watch.handlers.delete(watcher) || watch.handlers.size > 0 || !stands(watch)) return;
    watches.delete(keyOf(watch.ref));
    watch.stopTimers();
    retire(watch);
    if (watch.unsupported === undefined) {
      send({ type: "tool_output_unsubscribe", data: { ...watch.ref } });
    }
  };

  return {
    watch(ref, given) {
      // Its own object, so that a watcher that is given twice is also left twice.
      const watcher = { ...given };
      const known = watches.get(keyOf(ref));
      const watch = known ?? new ToolOutputWatch(ref, scheduler);
      watch.handlers.add(watcher);
      if (!known) {
        watches.set(keyOf(ref), watch);
        subscribe(watch);
      } else if (watch.unsupported !== undefined) {
        callOut(watcher.onUnsupported, watch.unsupported);
      } else if (!watch.done && watch.end !== undefined) {
        // The newcomer needs the output from its start.
        watch.end = undefined;
        subscribe(watch);
      }
      return () => leave(watch, watcher);
    },

    onConnected() {
      for (const watch of watches.values()) {
        if (watch.done) continue;
        watch.forgetProgress();
        subscribe(watch);
      }
    },

    onEvent(event) {
      const chunk = toolOutputChunk(event.payload);
      if (!chunk) return;
      const watch = watches.get(
        keyOf({ session_id: event.session_id, tool_call_id: chunk.tool_call_id }),
      );
      if (!watch?.isNew(chunk)) return;
      watch.take(chunk);
      if (chunk.ended) watch.finish();
      for (const { onChunk } of [...watch.handlers]) callOut(onChunk, chunk);
      if (!stands(watch)) return;
      const pending = (watch.end ?? 0) - watch.acked;
      if (pending >= TOOL_OUTPUT_ACK_BYTES || watch.done) acknowledge(watch);
      else if (!watch.ackTimer.waiting) {
        watch.ackTimer.start(TOOL_OUTPUT_ACK_MS, () => acknowledge(watch));
      }
    },

    onError(frameId, error) {
      if (frameId === undefined) return false;
      const key = keyOfRequest.get(frameId);
      if (key === undefined) return retired.has(frameId);
      const watch = watches.get(key);
      if (!watch || !UNSUPPORTED_CODES.includes(error.code)) return true;
      const reason = error.message ?? error.code;
      retire(watch);
      watch.finish();
      watch.stopTimers();
      watch.unsupported = reason;
      for (const { onUnsupported } of [...watch.handlers]) callOut(onUnsupported, reason);
      return true;
    },
  };
}
