import { chatFigures } from "./chat";
import type { Figure } from "./figure";
import { liveEvent } from "./liveEvent";
import { markdownFigures } from "./markdown";
import { timelineFigures } from "./timeline";
import { usageFigures } from "./usage";

const FIGURES: readonly Figure[] = [
  liveEvent,
  ...timelineFigures,
  ...markdownFigures,
  ...chatFigures,
  ...usageFigures,
];

async function main(): Promise<void> {
  for (const figure of FIGURES) {
    const { name, baseline: besides, unit } = figure;
    const { value, baseline } = await figure.measure();
    const most = mostAllowed(figure, baseline);
    const tooMuch = most !== undefined && value > most;
    const limit = most === undefined ? "" : `, at most ${round(most)} ${unit}`;
    console.log(`${tooMuch ? "TOO MUCH  " : ""}${name}: ${round(value)} ${unit}${limit}`);
    console.log(`  ${besides}: ${round(baseline)} ${unit}`);
    if (tooMuch) process.exitCode = 1;
  }
}

function mostAllowed({ most, mostAbove, mostTimes }: Figure, baseline: number): number | undefined {
  if (most !== undefined) return most;
  if (mostAbove !== undefined) return baseline + mostAbove;
  return mostTimes === undefined ? undefined : baseline * mostTimes;
}

const round = (value: number) => Number(value.toPrecision(3));

void main();
