import { spawn } from "node:child_process";
import { fileURLToPath } from "node:url";
import { chatFigures } from "./chat";
import type { Figure } from "./figure";
import { firstScreen } from "./firstScreen";
import { liveEvent } from "./liveEvent";
import { markdownFigures } from "./markdown";
import { timelineFigures } from "./timeline";
import { usageFigures } from "./usage";

const FIGURES: readonly Figure[] = [
  liveEvent,
  ...timelineFigures,
  ...markdownFigures,
  firstScreen,
  ...chatFigures,
  ...usageFigures,
];

const hasJit = !process.execArgv.includes("--jitless");

async function main(): Promise<void> {
  if (hasJit) await runWithoutJit();
  console.log(hasJit ? "With a JIT" : "Without a JIT, as on phones");
  for (const figure of FIGURES) {
    const { name, baseline: besides, unit, most, mostTimesWithoutJit } = figure;
    if (!hasJit && mostTimesWithoutJit === undefined) continue;
    const { value, baseline } = await figure.measure();
    const times = hasJit ? figure.mostTimes : mostTimesWithoutJit;
    const limit = most ?? (times === undefined ? Number.POSITIVE_INFINITY : baseline * times);
    const said = Number.isFinite(limit) ? `, at most ${round(limit)} ${unit}` : "";
    console.log(`${value > limit ? "TOO MUCH  " : ""}${name}: ${round(value)} ${unit}${said}`);
    console.log(`  ${besides}: ${round(baseline)} ${unit}`);
    if (value > limit) process.exitCode = 1;
  }
}

/** Phones run an engine that compiles nothing. Node without its JIT is close to that for plain logic. */
function runWithoutJit(): Promise<void> {
  const args = ["--jitless", "--no-warnings", ...process.execArgv, fileURLToPath(import.meta.url)];
  return new Promise((resolve) => {
    spawn(process.execPath, args, { stdio: "inherit" }).on("close", (code) => {
      if (code !== 0) process.exitCode = 1;
      resolve();
    });
  });
}

const round = (value: number) => Number(value.toPrecision(3));

void main();
