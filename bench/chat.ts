import type { LocalService } from "@local-service/localService";
import type { ServiceSession } from "@local-service/sessions/serviceSession";
import type { Page } from "@playwright/test";
import { NEWEST, withApp } from "./appPage";
import { fewestDropped } from "./droppedFrames";
import { type Figure, middle } from "./figure";
import { tasksDuring } from "./mainThread";

const LONG = 10_000;
const SHORT = 100;
const SESSIONS = [
  { title: "A long session", events: LONG },
  { title: "A short session", events: SHORT },
];

const openingAgain: Figure = {
  name: `opening a session of ${LONG} events again, until its newest words show`,
  baseline: `one of ${SHORT}`,
  unit: "ms",
  mostTimes: 2,
  measure: () =>
    withApp(SESSIONS, async ({ page }) => {
      const times = SESSIONS.map(() => [] as number[]);
      for (let round = 0; round < 9; round++) {
        for (const [at, { title }] of SESSIONS.entries()) {
          const ms = await timeToOpen(page, title);
          // The first two fetch, and compile what they run.
          if (round > 1) times[at]?.push(ms);
          await leave(page);
        }
      }
      const [long = [], short = []] = times;
      return { value: middle(long), baseline: middle(short) };
    }),
};

/** What a good line takes. The service on this machine answers faster than any in reach of a phone. */
const LINE_MS = 20;
const FIRST = Array.from({ length: 7 }, (_, at) => ({ title: `Session ${at}`, events: LONG }));

const firstOpening: Figure = {
  name: `opening a session of ${LONG} events for the first time, on a line that takes ${LINE_MS} ms`,
  baseline: "only fetching the same pages, one after another",
  unit: "ms",
  mostTimes: 1,
  measure: () =>
    withApp(FIRST, async ({ page, service }) => {
      const operation = "messaging.FetchMessages";
      service.trouble.call({ operation, delayMs: LINE_MS, times: Number.POSITIVE_INFINITY });
      let pages: { url: string; headers: Record<string, string> }[] = [];
      page.on("request", (request) => {
        if (request.method() !== "GET" || !request.url().includes("/messages?")) return;
        pages.push({ url: request.url(), headers: request.headers() });
      });
      const values: number[] = [];
      const baselines: number[] = [];
      for (const { title } of FIRST) {
        pages = [];
        values.push(await timeToOpen(page, title));
        await leave(page);
        baselines.push(
          await page.evaluate(async (requests) => {
            const began = performance.now();
            for (const { url, headers } of requests) {
              // At an address that it knows the browser wouldn't ask again whether it may fetch.
              await (await fetch(`${url}&bare`, { headers })).json();
            }
            return performance.now() - began;
          }, pages),
        );
      }
      // At the first chat of all the browser still compiles a good deal.
      return { value: middle(values.slice(1)), baseline: middle(baselines.slice(1)) };
    }),
};

/** What a phone's usual line takes. */
const PHONE_LINE_MS = 120;

const shortOpening: Figure = {
  name: `opening a session of ${SHORT} events for the first time, on a line that takes ${PHONE_LINE_MS} ms`,
  baseline: "two bare round trips",
  unit: "ms",
  mostTimes: 1,
  measure: () =>
    withApp(
      FIRST.map(({ title }) => ({ title, events: SHORT })),
      async ({ page, service }) => {
        const times = Number.POSITIVE_INFINITY;
        service.trouble.call({ operation: "*", delayMs: PHONE_LINE_MS, times });
        let url = "";
        let headers: Record<string, string> = {};
        page.on("request", (request) => {
          if (request.method() !== "GET" || !request.url().includes("/messages?")) return;
          url = request.url();
          headers = request.headers();
        });
        const values: number[] = [];
        const baselines: number[] = [];
        for (const { title } of FIRST) {
          values.push(await timeToOpen(page, title));
          // What else the chat asks for would share the line with the bare round trips.
          await page.waitForTimeout(1000);
          baselines.push(
            await page.evaluate(
              async ([address, sent]) => {
                const began = performance.now();
                for (const _ of [1, 2]) await (await fetch(address, { headers: sent })).json();
                return performance.now() - began;
              },
              [url, headers] as const,
            ),
          );
          await leave(page);
        }
        return { value: middle(values.slice(1)), baseline: middle(baselines.slice(1)) };
      },
    ),
};

/** From the press to the frame that shows the newest words. */
async function timeToOpen(page: Page, title: string): Promise<number> {
  await page.waitForTimeout(400);
  return page.evaluate(
    ([name, words]) =>
      new Promise<number>((resolve) => {
        // The last one, since home lies beneath the list and may name the session too.
        const find = (text = "") =>
          document.evaluate(`(//*[text()="${text}"])[last()]`, document.body, null, 9)
            .singleNodeValue;
        const { port1, port2 } = new MessageChannel();
        // Searching the page in every frame would cost as much as a fetched page does.
        let changed = true;
        const observer = new MutationObserver(() => {
          changed = true;
        });
        observer.observe(document.body, { childList: true, subtree: true, characterData: true });
        const began = performance.now();
        // A message arrives when the frame is drawn, before whatever waits for a quiet moment.
        port1.onmessage = () => {
          resolve(performance.now() - began);
          observer.disconnect();
        };
        const look = () => {
          if (changed && find(words)) port2.postMessage("");
          else requestAnimationFrame(look);
          changed = false;
        };
        (find(name) as HTMLElement).click();
        requestAnimationFrame(look);
      }),
    [title, NEWEST],
  );
}

async function leave(page: Page): Promise<void> {
  await page.goBack();
  await page.getByText(NEWEST).waitFor({ state: "detached" });
}

const PIECES = 400;
const PIECE_MS = 20;
const SENTENCE =
  "The agent reads a file, finds that its **test** fails, and says `why` in a few words. ";
const LAST_WORDS = "That was all";
const TYPED = "And then look at the other one as well, please";

type Streamed = { longestTask: number; slowestLetter: number; slowestInQuiet: number };

/** An answer streams into a session of that many events, and somebody types meanwhile. */
function stream(events: number): Promise<Streamed> {
  return withApp([{ title: "A session", events }], async ({ page, service, sessions }) => {
    await timeToOpen(page, "A session");
    const [session] = sessions;
    if (!session) throw new Error("The session is missing.");
    const slowestInQuiet = await slowestLetter(page);
    service.sessions.append(session, "message", { role: "user", text: "Go on" });
    service.sessions.change(session, { state: "running" });
    service.sessions.append(session, "status", { status: "turn_started" });
    await page.waitForTimeout(1000);
    const typing = slowestLetter(page);
    const tasks = await tasksDuring(page, () => streamAnswer(service, session));
    // An answer that isn't drawn costs nothing.
    await page.getByText(LAST_WORDS).waitFor();
    return { longestTask: Math.max(...tasks), slowestLetter: await typing, slowestInQuiet };
  });
}

/** From the key to the frame that shows the letter, in steps of 8 ms as the browser tells it. */
async function slowestLetter(page: Page): Promise<number> {
  const observed = await page.evaluateHandle(() => {
    const durations: number[] = [];
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries()) durations.push(entry.duration);
    }).observe({ type: "event", durationThreshold: 16 } as PerformanceObserverInit);
    return durations;
  });
  await page.getByRole("textbox").pressSequentially(TYPED, { delay: 150 });
  return Math.max(0, ...(await observed.jsonValue()));
}

export async function streamAnswer(service: LocalService, session: ServiceSession): Promise<void> {
  const began = performance.now();
  const fields = { role: "assistant", message_id: "streamed" };
  let text = "";
  for (let sent = 0; sent < PIECES; sent++) {
    const at = (sent * 9) % SENTENCE.length;
    const words = sent === PIECES - 1 ? LAST_WORDS : SENTENCE.slice(at, at + 9);
    const piece = words + (sent % 60 === 59 ? "\n\n" : "");
    text += piece;
    const whole = { type: "message" as const, payload: { ...fields, text } };
    service.sessions.stream(session, "streamed", whole, { ...fields, text: piece, delta: true });
    const next = began + (sent + 1) * PIECE_MS;
    await new Promise((resolve) => setTimeout(resolve, next - performance.now()));
  }
}

/** Both figures come from the same answer. */
let streamed: Promise<Streamed> | undefined;
const streamedLong = () => {
  streamed ??= stream(LONG);
  return streamed;
};

const streaming: Figure = {
  name: `longest task while an answer streams into a session of ${LONG} events and somebody types`,
  baseline: `into one of ${SHORT}`,
  unit: "ms",
  most: 50,
  async measure() {
    const { longestTask } = await streamedLong();
    return { value: longestTask, baseline: (await stream(SHORT)).longestTask };
  },
};

const typing: Figure = {
  name: "from a key to its letter meanwhile, at worst",
  baseline: "while nothing streams",
  unit: "ms",
  // Nobody feels less.
  most: 100,
  async measure() {
    const { slowestLetter, slowestInQuiet } = await streamedLong();
    return { value: slowestLetter, baseline: slowestInQuiet };
  },
};

const scrolling: Figure = {
  name: `frames dropped while scrolling back through a session of ${LONG} events`,
  baseline: "through a plain list of as many simple rows",
  unit: "frames",
  mostTimes: 1,
  measure: () =>
    withApp([{ title: "A session", events: LONG }], async ({ page }) => {
      await timeToOpen(page, "A session");
      await page.waitForTimeout(1000);
      const value = await fewestDropped(page, -120);
      const rows = Array.from({ length: LONG }, (_, at) => `<p>Row ${at}</p>`).join("");
      await page.setContent(`<div style="height:100vh;overflow:auto">${rows}</div>`);
      return { value, baseline: await fewestDropped(page, 120) };
    }),
};

export const chatFigures: readonly Figure[] = [
  firstOpening,
  shortOpening,
  openingAgain,
  streaming,
  typing,
  scrolling,
];
