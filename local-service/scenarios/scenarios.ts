import { busy } from "./busy";
import { long } from "./long";
import { jonas, mara } from "./people";
import type { Scenario } from "./scenario";

const empty: Scenario = { people: [mara, jonas], fill: () => {} };

export const scenarios = { empty, busy, long } as const satisfies Record<string, Scenario>;

export type ScenarioName = keyof typeof scenarios;

export function isScenario(name: string): name is ScenarioName {
  return Object.hasOwn(scenarios, name);
}
