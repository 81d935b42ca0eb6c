import type { Figure } from "./figure";
import { liveEvent } from "./liveEvent";

const FIGURES: readonly Figure[] = [liveEvent];

async function main(): Promise<void> {
  for (const { name, baseline: besides, unit, mostAbove, measure } of FIGURES) {
    const { value, baseline } = await measure();
    const more = value - baseline;
    const tooMuch = mostAbove !== undefined && more > mostAbove;
    const limit = mostAbove === undefined ? "" : `, at most ${mostAbove} ${unit}`;
    console.log(`${tooMuch ? "TOO SLOW  " : ""}${name}: ${round(value)} ${unit}`);
    console.log(
      `  ${besides}: ${round(baseline)} ${unit} (difference ${round(more)} ${unit}${limit})`,
    );
    if (tooMuch) process.exitCode = 1;
  }
}

const round = (value: number) => Number(value.toPrecision(3));

void main();
