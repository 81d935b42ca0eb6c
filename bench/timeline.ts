/*
 * Measures the logic behind the timeline without a browser: deriving rows from a whole log, adding
 * one event to a long turn, the memory that rows take, and the costliest piece of a streamed
 * answer. The first two take turns with a baseline through `byTurns`. Memory is read from the heap
 * after a forced collection, and streaming is measured piece by piece in processor time. Several
 * figures also check their result, so that code which does nothing can't pass as fast.
 */
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { cpuTime } from "@testing/cpuTime";
import { sessionLog, writingTurn } from "@testing/sessionLog";
import { StreamChunker, streamItems } from "@/chat/list/streamItems";
import type { StreamItem } from "@/chat/rows/timelineItem";
import type { SessionEvent } from "@/core/contract/session";
import { commitStreaming, createStreamingTracker } from "@/core/stores/commitStreaming";
import { createStreamingStore } from "@/core/stores/streamingStore";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { byTurns, type Figure, type Measured } from "./figure";

const WHOLE = 20_000;
const ANSWER = 200_000;
/** A piece costs the more the more there is already, so only those behind this much are measured. */
const THERE_ALREADY = 160_000;
/**
 * From 160,000 to 200,000 characters this makes 40,000 / 40 = 1,000 measured pieces in each run.
 */
const PIECE = 40;

function rowsOf(log: readonly SessionEvent[]): RowsDeriver {
  const deriver = new RowsDeriver();
  deriver.append(log);
  return deriver;
}

const wholeLog: Figure = {
  name: `rows of a whole log of ${WHOLE} events`,
  baseline: "parsing the same log as JSON",
  unit: "ms",
  mostTimes: 2,
  mostTimesWithoutJit: 3,
  async measure() {
    const text = JSON.stringify(sessionLog({ events: WHOLE }));
    // Both results are kept as the app keeps them: what is dropped at once costs less.
    let log: SessionEvent[] = JSON.parse(text);
    let deriver: RowsDeriver | undefined;
    const times = byTurns(
      { turns: 9, runs: 5 },
      () => {
        deriver = rowsOf(log);
      },
      () => {
        // Replaces the log as well, so later derivations work on newly parsed events rather than
        // on objects they have already seen.
        log = JSON.parse(text);
      },
    );
    if (!deriver?.rows.length) throw new Error("The log gave no rows.");
    return times;
  },
};

const CALLS = 200;

const titledTurn: Figure = {
  name: `one more event in a turn of ${CALLS} calls with long commands, whose steps are titled after them`,
  baseline: "the same without titles",
  unit: "ms",
  mostTimes: 5,
  mostTimesWithoutJit: 4,
  async measure() {
    const titled = writingTurn(CALLS + 40);
    // Only the titles go; the number and order of events stay, so both logs can be cut at the same
    // place.
    const untitled = titled.map((event) =>
      event.type === "step" ? { ...event, payload: { ...event.payload, title: undefined } } : event,
    );
    const append = (log: readonly SessionEvent[]) => {
      // The first 600 events are taken in before measuring. Arguments are evaluated from left to
      // right, so the first call appends `slice(600, 601)` and each later call the next single
      // event.
      let next = CALLS * 3;
      const deriver = rowsOf(log.slice(0, next));
      return () => {
        if (!deriver.append(log.slice(next, ++next))) throw new Error("The event changed no row.");
      };
    };
    return byTurns({ turns: 10, runs: 10 }, append(titled), append(untitled));
  },
};

const memory: Figure = {
  name: `memory that blocks and rows add to a log of ${WHOLE} events`,
  baseline: "the parsed log itself",
  unit: "MB",
  mostTimes: 1,
  async measure() {
    const text = JSON.stringify(sessionLog({ events: WHOLE }));
    const log = sizeOf((): SessionEvent[] => JSON.parse(text));
    // The parsed log is still held by `log` and was there before this measurement began, so events
    // that the rows share with it aren't counted again.
    const deriver = sizeOf(() => rowsOf(log.made));
    if (deriver.made.rows.length === 0) throw new Error("The log gave no rows.");
    return { value: deriver.size, baseline: log.size };
  },
};

// The flag has to be set before the new context is made, because only a context created afterwards
// has a global `gc`.
setFlagsFromString("--expose_gc");
const collectGarbage: (options?: { type: "minor" }) => void = runInNewContext("gc");

function sizeOf<T>(make: () => T): { made: T; size: number } {
  const used = () => {
    // Collects before each reading, so that garbage from earlier work doesn't count. What `make`
    // returns is still referenced at the second reading and therefore survives it.
    collectGarbage();
    return process.memoryUsage().heapUsed / 1e6;
  };
  const before = used();
  const made = make();
  return { made, size: used() - before };
}

const streamedAnswer: Figure = {
  name: `the dearest piece of a streamed answer of ${ANSWER} characters, by its own work`,
  baseline: "the dearest bare copy of the same text",
  unit: "ms",
  mostTimes: 4,
  mostTimesWithoutJit: 4,
  measure: async () => dearestPiece(() => collectGarbage({ type: "minor" })),
};

/** Each piece leaves a copy of the text behind, and now and then one pays for clearing them away. */
const streamedAnswerWithPauses: Figure = {
  name: "the same with the engine's collections of garbage",
  baseline: streamedAnswer.baseline,
  unit: "ms",
  measure: async () => dearestPiece(() => {}),
};

function dearestPiece(betweenPieces: () => void): Measured {
  const paragraph = "A list of <b>three</b> cases, each with its `test`, and why it failed before.";
  const code = "```ts\nif (left < right) return left;\n```";
  // One section has 121 characters, so 2,000 copies make 242,000, more than enough for the cut at
  // 200,000.
  const text = `${paragraph}\n\n${code}\n\n`.repeat(ANSWER / 100).slice(0, ANSWER);
  const runs = Array.from({ length: 5 }, () => costOfPieces(text, betweenPieces));
  // A pause of the machine hits a piece in one run, what is dear about the piece in all of them.
  const dearest = (of: keyof Measured) =>
    Math.max(
      ...(runs[0]?.map((_, piece) => Math.min(...runs.map((run) => run[piece]?.[of] ?? 0))) ?? []),
    );
  // For each piece the least of its five costs counts, then the greatest among the pieces. Costs
  // of 3, 9 and 3 for one piece and 4, 5 and 4 for another give 4; the 9 is taken for a chance
  // pause. The two results may come from different pieces.
  return { value: dearest("value"), baseline: dearest("baseline") };
}

/** From the piece as it arrives to the items that the list draws. */
function costOfPieces(text: string, betweenPieces: () => void): Measured[] {
  const costs: Measured[] = [];
  const store = createStreamingStore();
  const tracker = createStreamingTracker();
  // Store, tracker and chunker live through one whole run, so each piece builds on the state left
  // by those before it. A new run starts with fresh ones.
  const chunker = new StreamChunker();
  let items: readonly StreamItem[] = [];
  const take = (piece: string) => {
    const payload = { role: "assistant", message_id: "m1", text: piece, delta: true };
    commitStreaming(store, "s1", tracker, [], [{ type: "message", payload }], 0);
    items = streamItems(store.getState().bySession.s1, chunker);
  };
  // Brings in the first 160,000 characters as one piece, outside the measurement.
  take(text.slice(0, THERE_ALREADY));
  for (let from = THERE_ALREADY; from < text.length; from += PIECE) {
    const piece = text.slice(from, from + PIECE);
    // Called outside `cpuTime`, so a collection made here is not charged to the piece.
    betweenPieces();
    const value = cpuTime(() => take(piece));
    // Joining forces a real copy of the full text, where `+` could merely link the two strings.
    // The slices are made before the clock starts.
    const halves = [text.slice(0, from), piece];
    costs.push({ value, baseline: cpuTime(() => halves.join("")) });
  }
  // Items of other kinds count as empty, so the chunks of the answer alone must add up to the
  // exact text. A lost, doubled or misplaced piece stops the benchmark.
  const shown = items.map((item) => (item.kind === "streamAnswer" ? item.chunk.markdown : ""));
  if (shown.join("") !== text) throw new Error("The pieces didn't make up the answer.");
  return costs;
}

export const timelineFigures: readonly Figure[] = [
  wholeLog,
  titledTurn,
  memory,
  streamedAnswer,
  streamedAnswerWithPauses,
];
