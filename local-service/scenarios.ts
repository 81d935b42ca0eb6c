/**
 * What there is when the service starts; each subject seeds its own share. `empty` has two accounts
 * with nothing in them, `busy` an account in the middle of things, and `long` one session that has
 * been going on for two months.
 */
export const SCENARIOS = ["empty", "busy", "long"] as const;

export type ScenarioName = (typeof SCENARIOS)[number];

export function isScenario(name: string): name is ScenarioName {
  return SCENARIOS.some((scenario) => scenario === name);
}
