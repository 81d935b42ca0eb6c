import { useState } from "react";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import type { ModelChoices } from "@/core/contract/catalog";
import { ownValue } from "@/core/ownValue";
import { earlierPicks, harnessOf, offeredGrounds } from "@/data/models/earlierPicks";
import type { ModelDraft, ModelPick } from "@/data/models/modelChoices";
import { EMPTY_DRAFT } from "@/data/models/modelDraft";
import { distinctGroups, findGroup, findModel } from "@/data/models/modelGroups";
import { draftPatch, newSessionSeed, seedEffort } from "@/data/models/newSessionSeed";
import { useModelCatalog } from "@/data/models/useModelCatalog";
import { useT } from "@/i18n/useT";
import { useNewSessionDraft, useServices } from "@/services/useServices";
import { chatErrorText } from "../../session/chatErrorText";
import { ModelPages } from "./ModelPages";
import type { ModelPagesProps } from "./modelPagesProps";
import { afterPick, type PickReason, radazevidAllowed } from "./modelPick";
import { modelPrefWrites, rememberModelPrefs } from "./pickedPrefs";
import { useNewSessionPast } from "./useNewSessionPast";

/** What the user has touched; the rest is as the seed has it. */
type Touched = { harness?: string; pick?: ModelPick; radazevid?: boolean };

const NO_PICK: ModelPick = { draft: EMPTY_DRAFT, effortPicked: false };

/**
 * "Done" writes the pick into the draft of the next new session; nothing is sent until that is
 * created.
 */
export function NewSessionModelSheet({ page, onPage }: Pick<ModelPagesProps, "page" | "onPage">) {
  const translator = useT();
  const { platform, newSessionPrefs } = useServices();
  const newSession = useNewSessionDraft();
  const close = useCloseScreen();
  const { past, harnesses } = useNewSessionPast();
  const [touched, setTouched] = useState<Touched>({});
  const [lists, setLists] = useState<Readonly<Record<string, ModelChoices>>>({});

  const { grounds, pending } = offeredGrounds(
    { draft: newSession.draft, remembered: past?.remembered ?? {}, last: past?.lastChoice },
    (harness) => ownValue(lists, harness),
  );
  const baseHarness = pending ?? harnessOf(earlierPicks(grounds)[0]);
  const harness = touched.harness ?? baseHarness;
  const { caps, plus, quota, ...catalog } = useModelCatalog(past && harness);
  const choices = distinctGroups(catalog.choices);

  // Each list may rule out what decided the harness, and so ask for another one's.
  if (catalog.choices && ownValue(lists, harness) !== catalog.choices) {
    setLists({ ...lists, [harness]: catalog.choices });
  }

  const seed = choices && newSessionSeed(harness, grounds, choices);
  const pick = touched.pick ?? seed ?? NO_PICK;
  const group = findGroup(choices, pick.draft.group);
  const radazevid =
    radazevidAllowed(caps, findModel(group, pick.draft.model)) &&
    (touched.radazevid ?? (grounds.draft.harness === harness && grounds.draft.radazevid === true));
  const dirty = Object.keys(touched).length > 0;

  function pickDraft(next: ModelDraft, reason: PickReason) {
    const made = afterPick(pick, next, reason);
    // An effort that nobody picked isn't sent, so show the one that will apply in its place.
    const unpicked = seedEffort({ ...next, effort: undefined }, choices, [
      grounds.remembered.effort,
    ]);
    // With its harness: a later list may rule out what this one was shown for.
    setTouched({ ...touched, harness, pick: made.effortPicked ? made : unpicked });
  }

  function pickHarness(next: string) {
    if (next !== harness) setTouched({ harness: next });
    onPage("main");
  }

  function confirm() {
    if (dirty && seed) {
      newSession.update(
        draftPatch(harness, pick.draft, group, { effortPicked: pick.effortPicked, radazevid }),
      );
      const writes = modelPrefWrites(
        { harness: baseHarness, draft: seed.draft },
        { harness, draft: pick.draft },
        touched.pick?.effortPicked === true,
        group,
      );
      void rememberModelPrefs(newSessionPrefs, platform.auth.userId(), writes);
    }
    close();
  }

  return (
    <ModelPages
      page={page}
      onPage={onPage}
      ready={seed !== undefined}
      error={catalog.choicesError ? chatErrorText(catalog.choicesError, translator) : undefined}
      onRetry={catalog.reloadChoices}
      harness={harness}
      harnessChoice={{ harnesses, onPick: pickHarness }}
      choices={choices}
      caps={caps}
      plus={plus}
      quota={quota}
      draft={pick.draft}
      onDraft={pickDraft}
      radazevid={radazevid}
      onRadazevid={(on) => setTouched({ ...touched, radazevid: on })}
      dirty={dirty}
      onConfirm={confirm}
    />
  );
}
