/*
 * Runs the figures one after another, prints each beside its baseline and bar, and fails the
 * process if one goes over. Started with a JIT, it first runs itself again in a child process
 * without one, which measures only the logic that has a bar for that case. The parent then
 * measures everything, including what needs a browser.
 */
import { spawn } from "node:child_process";
import { fileURLToPath } from "node:url";
import type { Figure } from "./figure";
import { liveEvent } from "./liveEvent";
import { markdownFigures } from "./markdown";
import { timelineFigures } from "./timeline";

const LOGIC: readonly Figure[] = [liveEvent, ...timelineFigures, ...markdownFigures];

/**
 * Also what stops the recursion: the child is started with this flag and so starts no child of its
 * own.
 */
const hasJit = !process.execArgv.includes("--jitless");

/** What drives the browser doesn't even load without a JIT. */
async function browserFigures(): Promise<Figure[]> {
  const { firstScreen } = await import("./firstScreen");
  const { chatFigures } = await import("./chat");
  const { anotherSession } = await import("./anotherSession");
  const { assistantFigure } = await import("./assistant");
  const { usageFigures } = await import("./usage");
  const { panelFigures } = await import("./panel");
  const { liveViewFigures } = await import("./liveView");
  const { uploadFigures } = await import("./upload");
  const { packageImport } = await import("./packageImport");
  const { openingProjects } = await import("./projects");
  return [
    firstScreen,
    ...chatFigures,
    anotherSession,
    openingProjects,
    assistantFigure,
    ...usageFigures,
    ...panelFigures,
    ...liveViewFigures,
    ...uploadFigures,
    packageImport,
  ];
}

async function main(): Promise<void> {
  if (hasJit) await runWithoutJit();
  console.log(hasJit ? "With a JIT" : "Without a JIT, as on phones");
  const figures = hasJit
    ? [...LOGIC, ...(await browserFigures())]
    : LOGIC.filter(({ mostTimesWithoutJit }) => mostTimesWithoutJit !== undefined);
  for (const figure of figures) {
    const { name, baseline: besides, unit, most } = figure;
    const { value, baseline } = await figure.measure();
    const mostTimes = hasJit ? figure.mostTimes : figure.mostTimesWithoutJit;
    // `??` lets a `most` of 0 stand as a real limit, so a single request is too much. Otherwise a
    // baseline of 10 ms and a `mostTimes` of 2 allow 20 ms, and with neither the figure can't
    // fail.
    const limit = most ?? (mostTimes ? baseline * mostTimes : Number.POSITIVE_INFINITY);
    const isTooMuch = value > limit;
    console.log(`${isTooMuch ? "TOO MUCH  " : ""}${name}: ${round(value)} ${unit}`);
    console.log(`  ${besides}: ${round(baseline)} ${unit}`);
    const bar = mostTimes && !most ? `${mostTimes} times that, ` : "";
    console.log(Number.isFinite(limit) ? `  bar: ${bar}${round(limit)} ${unit}` : "  no bar");
    if (isTooMuch) process.exitCode = 1;
  }
}

/** Phones run an engine that compiles nothing. Node without its JIT is close to that for plain logic. */
function runWithoutJit(): Promise<void> {
  const args = ["--jitless", "--no-warnings", ...process.execArgv, fileURLToPath(import.meta.url)];
  return new Promise((resolve) => {
    // Resolves even when the child fails, so the figures with a JIT still run; the failure lives
    // on in the exit code.
    spawn(process.execPath, args, { stdio: "inherit" }).on("close", (code) => {
      if (code !== 0) process.exitCode = 1;
      resolve();
    });
  });
}

/**
 * Three significant digits, for printing only: 1,234.5 becomes 1230 and 0.04567 becomes 0.0457.
 * The comparison with the limit uses the full values.
 */
const round = (value: number) => Number(value.toPrecision(3));

void main();
