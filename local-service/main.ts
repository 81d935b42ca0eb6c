/*
 * Starts the local service from the command line. Options are read and checked first, then one
 * service is created and opened on one or two ports, and the process stays until a signal closes
 * them. Bad options and a taken port end it with their own exit codes; other failures to listen
 * are passed on.
 */
import { parseArgs } from "node:util";
import { createLocalService } from "./createLocalService";
import { type Listening, listen } from "./listen";
import { isScenario, SCENARIOS } from "./scenarios";

const USAGE = `Usage: npm run local-service -- [options]
  --port N            where it listens on this machine (18787)
  --fallback-port N   the same service as the second site, for trying the choice of a site
  --scenario NAME     ${SCENARIOS.join(", ")} (busy)
  --pace N            1 works at a human pace, 0 as fast as it can (1)
  --seed N            repeats the ids of a run`;

/** Exit codes, so that whoever starts the service can tell why it ended. */
const BAD_USAGE = 2;
const PORT_IN_USE = 3;

/**
 * The `never` type lets callers return this where a value is due, since the process ends here.
 */
function fail(code: number, message: string): never {
  console.error(message);
  process.exit(code);
}

/**
 * `parseArgs` throws on options it doesn't know, so these end in the same message and usage text
 * as a bad value.
 */
function readOptions() {
  try {
    const { values } = parseArgs({
      options: {
        port: { type: "string", default: "18787" },
        "fallback-port": { type: "string" },
        scenario: { type: "string", default: "busy" },
        pace: { type: "string", default: "1" },
        seed: { type: "string", default: String(Date.now()) },
      },
    });
    // Text such as "abc" becomes NaN and is refused, as are negatives. Fractions pass, so a pace
    // of 0.5 works.
    const number = (name: "port" | "fallback-port" | "pace" | "seed") => {
      const value = Number(values[name]);
      if (Number.isFinite(value) && value >= 0) return value;
      throw new Error(`--${name} takes a number`);
    };
    if (!isScenario(values.scenario)) throw new Error(`No scenario "${values.scenario}"`);
    return {
      port: number("port"),
      fallbackPort: values["fallback-port"] === undefined ? undefined : number("fallback-port"),
      scenario: values.scenario,
      pace: number("pace"),
      seed: number("seed"),
    };
  } catch (error) {
    return fail(BAD_USAGE, `${(error as Error).message}\n\n${USAGE}`);
  }
}

/**
 * Takes a promise that is already under way; the port is passed along just for the message.
 */
async function open(start: Promise<Listening>, port: number): Promise<Listening> {
  try {
    return await start;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
    return fail(PORT_IN_USE, `Port ${port} is in use. Choose another with --port.`);
  }
}

async function main() {
  const { port, fallbackPort, scenario, pace, seed } = readOptions();
  // Both sites are given this one service, so what is done through one is seen through the other.
  const service = createLocalService({ scenario, pace, seed, log: (line) => console.log(line) });
  service.scheduleRuns.followClock();
  const sites = [await open(listen(service, port), port)];
  // Compared with undefined because 0 is a valid port, meaning any free one.
  if (fallbackPort !== undefined) {
    sites.push(await open(listen(service, fallbackPort, "fallback"), fallbackPort));
  }
  const end = async () => {
    await Promise.all(sites.map((site) => site.close()));
    process.exit(0);
  };
  // Each handler runs once, so a second Ctrl+C while connections are closing ends the process at
  // once.
  process.once("SIGINT", end);
  process.once("SIGTERM", end);
  // Uses the address that was really opened, which matters for port 0.
  const where = sites.map(({ url }) => url).join(" and ");
  console.log(`Local service ready on ${where} (scenario ${scenario})`);
}

main();
