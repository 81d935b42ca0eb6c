/*
 * Runs `soak` for a range of seeds or for a single one, adds up what the passed runs report and
 * lists the seeds that failed.
 */
import { parseArgs } from "node:util";
import { soak } from "@testing/soak";

/** Runs the client through as many kinds of trouble as one likes: `--seeds 1000`, or one with `--seed 17`. */
async function main(): Promise<void> {
  const { values } = parseArgs({
    options: { seeds: { type: "string", default: "200" }, seed: { type: "string" } },
  });
  const first = values.seed === undefined ? 1 : Number(values.seed);
  // `--seeds 50` runs 1 to 50, while `--seed 17` runs 17 to 17 and overrides `--seeds`.
  const last = values.seed === undefined ? Number(values.seeds) : first;
  // Words that are no number become NaN and fail the first test; `--seeds 0` fails the second, as
  // 0 is below 1.
  if (!Number.isInteger(last) || last < first) {
    console.error("--seeds takes how many to run, --seed a whole number.");
    process.exit(2);
  }
  let events = 0;
  let messages = 0;
  const failed: number[] = [];
  for (let seed = first; seed <= last; seed += 1) {
    try {
      const result = await soak(seed);
      events += result.events;
      messages += result.messages;
    } catch (error) {
      // A failure doesn't end the loop, so one run finds all failing seeds of the range.
      failed.push(seed);
      console.error(error instanceof Error ? error.message : error);
    }
  }
  const runs = last - first + 1;
  console.log(
    `${runs - failed.length} of ${runs} seeds passed: ${events} events, ${messages} messages.`,
  );
  if (failed.length > 0) {
    console.log(`Failed: ${failed.join(", ")}. Repeat one with --seed ${failed[0]}.`);
    process.exitCode = 1;
  }
}

void main();
