import { jonas, mara } from "./people";
import type { Scenario } from "./scenario";

const empty: Scenario = { people: [mara, jonas], fill: () => {} };

export const scenarios = { empty } as const satisfies Record<string, Scenario>;

export type ScenarioName = keyof typeof scenarios;
