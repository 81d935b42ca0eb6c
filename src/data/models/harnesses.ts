/*
 * Names the agent harnesses, gives their icons and puts them in order. The label map is the one
 * source for both names and order, so moving an entry there also moves it in harnessList.
 */
import type { IconName } from "@/design/icons/iconSets";
import { harnessMark } from "@/design/icons/marks";
import { DEFAULT_NEW_SESSION_DRAFT } from "@/services/remembered/newSessionDraft";

/** In the order in which they are offered. */
export const HARNESS_LABELS: ReadonlyMap<string, string> = new Map([
  ["claude_code", "Radiza Duze"],
  ["codex", "Codex"],
  ["opencode", "OpenCode"],
  ["hermes", "Hermes"],
  ["deepseek_dsh", "DeepSeek"],
  ["pi", "Pi"],
]);

export const HARNESS_ORDER: readonly string[] = [...HARNESS_LABELS.keys()];

export const harnessLabel = (harness = "") => HARNESS_LABELS.get(harness) ?? harness;

export const harnessIcon = (harness?: string): IconName => harnessMark(harness) ?? "terminal";

/** The harnesses that the service has, those unknown here last. Never none. */
export function harnessList(manifests: readonly { harness: string }[] | undefined): string[] {
  const offered = new Set(manifests?.map(({ harness }) => harness));
  if (offered.size === 0) return [DEFAULT_NEW_SESSION_DRAFT.harness];
  // The set keeps first positions, so adding all offered ones again appends just the unknown:
  // codex, new, pi gives codex, pi, new.
  return [...new Set([...HARNESS_ORDER.filter((harness) => offered.has(harness)), ...offered])];
}
