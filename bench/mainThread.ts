/*
 * Records a browser trace while `run` goes on and reduces it to the durations of the main thread's
 * tasks. Callers can add these up to get work done rather than time passed.
 */
import type { Page } from "@playwright/test";

type TraceEvent = {
  name: string;
  pid: number;
  tid: number;
  /** Microseconds. */
  dur?: number;
  args: { name?: string };
};

/** How long each task of the page's main thread took while something went on, in milliseconds. */
export async function tasksDuring(page: Page, run: () => Promise<void>): Promise<number[]> {
  const browser = page.context().browser();
  if (!browser) throw new Error("The page has no browser of its own.");
  await browser.startTracing(page, { categories: ["toplevel"] });
  await run();
  const trace = JSON.parse((await browser.stopTracing()).toString());
  const events: TraceEvent[] = trace.traceEvents;
  // Thread ids are told apart per process, so only the pair names one thread. Several renderer
  // processes may each have a main thread, hence a set.
  const threadOf = ({ pid, tid }: TraceEvent) => `${pid}/${tid}`;
  const main = new Set(
    events
      .filter(({ name, args }) => name === "thread_name" && args.name === "CrRendererMain")
      .map(threadOf),
  );
  const tasks = events.filter(
    (event) => event.name === "ThreadControllerImpl::RunTask" && main.has(threadOf(event)),
  );
  // Without this, an empty trace would add up to 0 ms and look like a perfect result.
  if (tasks.length === 0) throw new Error("The browser told of no task.");
  return tasks.map(({ dur = 0 }) => dur / 1000);
}
