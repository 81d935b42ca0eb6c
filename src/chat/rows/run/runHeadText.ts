import type { Translator } from "@/i18n/translator";
import { headLabelMsg, type RunState } from "@/timeline/labels/runHead";

/** What a run's head reads, but for the time that runs while the agent works. */
export function runHeadText(
  state: RunState,
  elapsedMs: number | undefined,
  { t, zhEn }: Translator,
): string {
  if (state === "run") return t("Processing");
  if (state === "wait") return t("Needs your OK");
  return zhEn(headLabelMsg(state, elapsedMs));
}
