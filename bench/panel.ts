/*
 * Measures the session's panel in three ways: opening a long patch, scrolling through it and
 * opening a plain file. `withPanel` prepares the session, project and files and opens the panel
 * before a measurement starts. The two opening figures take turns between `timeToShow`, which
 * presses a control of the app, and `timeToShowBare`, which draws the same amount of text with
 * plain elements. Both stop their clock after a frame in which the text is there, so the times can
 * be compared.
 */
import { mara } from "@local-service/accounts/people";
import type { Page } from "@playwright/test";
import { withApp } from "./appPage";
import { fewestDropped } from "./droppedFrames";
import { type Figure, middle } from "./figure";

const LINES = 20_000;
const PATCHED = "patched.txt";
const PLAIN = "plain.txt";
const KB = 256;
const ROUNDS = 7;

/** The panel of a session that has written one long file, and whose project holds another. */
const withPanel = <T>(measure: (page: Page) => Promise<T>) =>
  withApp([{ title: "A session", events: 10 }], async ({ page, service, sessions }) => {
    const [session] = sessions;
    if (!session) throw new Error("The session is missing.");
    const project_id = "prj_bench";
    service.projects.add(mara.user_id, { project_id, name: "bench" });
    session.change({ project_id, standalone: false });
    const { files } = service.projects.get(mara.user_id, project_id);
    const lines = Array.from({ length: LINES }, (_, at) => `Line ${at} of a long file`);
    // Written under the session's id, this file counts as its change and appears under "Changed 1
    // file". The plain one below is written without a session, so the count stays at 1.
    files.write(PATCHED, lines.join("\n"), { sessionId: session.id, runId: "run" });
    files.write(PLAIN, textOf(KB));
    await page.goto(new URL(`/chat/${session.id}`, page.url()).href);
    await page.getByText("Changed 1 file").click();
    return measure(page);
  });

/** Lines of a usual length, with so many kilobytes in all. */
function textOf(kilobytes: number): string {
  const line = "The agent reads a file, finds that its test fails, and says why in a few words.\n";
  // A line has 80 characters, so 256 KB give 262,144 / 80 + 1, of which `repeat` uses 3,277:
  // 262,160 characters, cut to 262,144. The text is plain ASCII, so characters and bytes agree.
  return line.repeat((kilobytes * 1024) / line.length + 1).slice(0, kilobytes * 1024);
}

/**
 * From the press on what is named so to the frame that shows `words`, or from the reply that brings
 * them if `reply` names one.
 */
function timeToShow(page: Page, name: string, words: string, reply?: string): Promise<number> {
  // The words must not be on the page before the press, because `look` searches the text of the
  // whole body and would find them at once. Callers therefore close what they opened after each
  // round.
  return page.evaluate(
    ([label, text, request]) =>
      new Promise<number>((resolve) => {
        // `find` takes the first match, so a reply from an earlier round would otherwise set the
        // start far too early.
        performance.clearResourceTimings();
        const { port1, port2 } = new MessageChannel();
        let began = performance.now();
        // A message arrives when the frame is drawn.
        port1.onmessage = () => {
          const now = performance.now();
          const replies = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
          // Without `reply` nothing matches and the clock keeps its start at the press. With it, a
          // press at 1,000, a reply complete at 1,030 and a frame at 1,070 give 40 ms, not 70.
          const brought = replies.find((each) => request && each.name.includes(request));
          began = brought?.responseEnd ?? began;
          resolve(now - began);
        };
        const look = () => {
          if (document.body.textContent?.includes(text ?? "")) port2.postMessage("");
          else requestAnimationFrame(look);
        };
        // Matches the whole label, not a part of it, which is why callers first read the attribute
        // from the element.
        const control = document.querySelector<HTMLElement>(`[aria-label="${label}"]`);
        // Thrown inside the promise's executor, this rejects the promise, so the benchmark fails
        // instead of waiting forever.
        if (!control) throw new Error(`Nothing is called ${label}.`);
        control.click();
        requestAnimationFrame(look);
      }),
    [name, words, reply],
  );
}

/** What the browser takes to show the same bare: as rows of its own, or as one text. */
function timeToShowBare(page: Page, pieces: readonly string[]): Promise<number> {
  // The clock starts before the elements are made, so building, layout and drawing all count. Each
  // text becomes one `div`: 20,000 rows for the patch, a single one for the file.
  return page.evaluate(
    (texts) =>
      new Promise<number>((resolve) => {
        const { port1, port2 } = new MessageChannel();
        const began = performance.now();
        const list = document.createElement("div");
        // As the kit's code looks, since other typefaces and margins cost the browser less.
        list.style.cssText =
          "position:fixed;inset:0;overflow:auto;padding:28px;white-space:pre-wrap;overflow-wrap:break-word;font:13.5px/20.25px monospace";
        for (const text of texts) {
          const row = document.createElement("div");
          row.textContent = text;
          list.append(row);
        }
        document.body.append(list);
        port1.onmessage = () => {
          resolve(performance.now() - began);
          // Removed only after the time is taken, so that clearing up costs the measurement
          // nothing and the list doesn't cover the app in the next round.
          list.remove();
        };
        requestAnimationFrame(() => port2.postMessage(""));
      }),
    pieces,
  );
}

const ROWS = Array.from({ length: LINES }, (_, at) => `Line ${at} of a long file`);

const openingPatch: Figure = {
  name: `from the press to a patch of ${LINES} lines`,
  baseline: "a bare list of as many plain rows",
  unit: "ms",
  mostTimes: 2,
  measure: () =>
    withPanel(async (page) => {
      const values: number[] = [];
      const baselines: number[] = [];
      const head = page.getByRole("button", { name: PATCHED });
      for (let round = 0; round < ROUNDS; round++) {
        const label = (await head.getAttribute("aria-label")) ?? PATCHED;
        values.push(await timeToShow(page, label, "+Line 3 of"));
        await head.click();
        // Waits until the patch has gone, since the next round looks for the same words.
        await page.getByText("+Line 3 of").waitFor({ state: "detached" });
        baselines.push(await timeToShowBare(page, ROWS));
      }
      // The first round only warms up both ways, which leaves six of the seven.
      return { value: middle(values.slice(1)), baseline: middle(baselines.slice(1)) };
    }),
};

const scrollingPatch: Figure = {
  name: `frames dropped while scrolling through a patch of ${LINES} lines`,
  baseline: "through a plain list of as many simple rows",
  unit: "frames",
  mostTimes: 1,
  measure: () =>
    withPanel(async (page) => {
      await page.getByRole("button", { name: PATCHED }).click();
      await page.getByText("+Line 3 of").waitFor();
      // The app has to be measured first, because `setContent` below replaces its page. Both calls
      // scroll with the same arguments.
      const value = await fewestDropped(page, 120, [200, 700]);
      const rows = ROWS.map((row) => `<p>${row}</p>`).join("");
      await page.setContent(`<div style="height:100vh;overflow:auto">${rows}</div>`);
      return { value, baseline: await fewestDropped(page, 120, [200, 700]) };
    }),
};

const openingFile: Figure = {
  name: `from the reply to a file of ${KB} KB`,
  baseline: "a bare text of the same content",
  unit: "ms",
  mostTimes: 1.5,
  measure: () =>
    withPanel(async (page) => {
      const values: number[] = [];
      const baselines: number[] = [];
      await page.getByRole("tab", { name: "Files" }).click();
      const row = page.getByRole("button", { name: PLAIN });
      for (let round = 0; round < ROUNDS; round++) {
        await row.waitFor();
        const label = (await row.getAttribute("aria-label")) ?? PLAIN;
        // The clock starts when the reply with "file-content" in its address is complete, so the
        // time of the request itself is left out.
        values.push(await timeToShow(page, label, "The agent reads a file, finds", "file-content"));
        await page.getByRole("button", { name: "Back" }).last().click();
        baselines.push(await timeToShowBare(page, [textOf(KB)]));
      }
      return { value: middle(values.slice(1)), baseline: middle(baselines.slice(1)) };
    }),
};

export const panelFigures: readonly Figure[] = [openingPatch, scrollingPatch, openingFile];
