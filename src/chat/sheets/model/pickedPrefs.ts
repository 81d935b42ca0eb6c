import type { ModelChoiceGroup } from "@/core/contract/catalog";
import type { RememberedPick } from "@/data/models/earlierPicks";
import type { ModelDraft } from "@/data/models/modelChoices";
import {
  type NewSessionPrefsStore,
  parseNewSessionPrefs,
} from "@/services/remembered/newSessionPrefs";

type HarnessPick = { harness: string | undefined; draft: ModelDraft };

/** What of a pick is remembered for new sessions: only what the user changed by hand. */
export function modelPrefWrites(
  base: HarnessPick,
  { harness, draft }: HarnessPick,
  effortPicked: boolean,
  group: ModelChoiceGroup | undefined,
): RememberedPick {
  const { model, effort } = draft;
  const modelChanged = harness !== base.harness || model !== base.draft.model;
  // A harness or an effort that can't be stored is left out here, where it would wipe the earlier one.
  return parseNewSessionPrefs({
    model: group && model && modelChanged ? { harness, model } : undefined,
    effort: effortPicked && effort !== base.draft.effort ? effort : undefined,
  });
}

/** Never fails: the pick itself counts whether or not it is remembered. */
export function rememberModelPrefs(
  prefs: Pick<NewSessionPrefsStore, "write">,
  userId: string | null,
  writes: RememberedPick,
): Promise<void> {
  return prefs.write(userId, writes).catch(() => {});
}
