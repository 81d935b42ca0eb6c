import type { LastChoice } from "@/core/contract/account";
import type { ModelChoices } from "@/core/contract/catalog";
import type { Machine } from "@/core/contract/machine";
import { ownValue } from "@/core/ownValue";
import type { ShellFeedState } from "@/data/feed/shellFeed";
import { plusUiOf } from "@/data/plan/plusSource";
import type { ProjectInTheMaking } from "@/data/projects/useProjectCreate";
import type { NewSessionDraft } from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";
import { chosen } from "@/services/remembered/storedRecord";
import { leadingChoice, newSessionRequest } from "./model/newSessionRequest";
import { requestGrounds } from "./model/rememberedModel";
import { modelVendorOf, shownModel } from "./model/shownModel";
import { newSessionContext, type ProjectReplicas } from "./place/placementContext";
import { type NewSessionPick, shellChoice } from "./place/shellChoice";

/** What one sheet was opened with, has loaded and was told. Null is a load that failed. */
export type SheetState = {
  entryProjectId?: string;
  execMachineId?: string;
  last?: LastChoice;
  /** By harness. */
  choices: Readonly<Record<string, ModelChoices | null>>;
  prefs?: NewSessionPrefs;
  machines?: readonly Machine[] | null;
  replicas?: ProjectReplicas;
  picked?: NewSessionPick;
  /** Was chosen, and is still being made. */
  making?: ProjectInTheMaking;
};

/** What a press on "Start" would do now. The sheet renders it and `SendRoad` carries it out. */
export function sheetPlan(
  state: SheetState,
  feed: Pick<ShellFeedState, "me" | "projects" | "subscription">,
  draft: NewSessionDraft,
) {
  const { prefs: { model, effort } = {}, last, machines, replicas } = state;
  const choicesOf = (harness: string) => ownValue(state.choices, harness);
  const remembered = chosen({ model, effort });
  const { grounds, pending } = requestGrounds({ draft, remembered, last }, choicesOf);
  const { harness } = leadingChoice(grounds);
  const { ctx, ready } = newSessionContext({ ...feed, machines, replicas, harness });
  const plus = plusUiOf(feed.subscription?.plus);
  const { sel, send, awaitsDevice } = shellChoice({ ...state, ctx, plus });
  const shown = shownModel(grounds);
  return {
    ctx,
    sel,
    /** Why it can't be sent there; nothing as long as that can't be known. */
    blocked: ready && !send.ok ? send : undefined,
    awaitsDevice,
    /** The project isn't known before it has been made. */
    making: state.making !== undefined,
    request: newSessionRequest({ ...grounds, ...sel }),
    /** The place and what was picked. Unlike `request` it stays the same when a list is loaded again. */
    chosen: JSON.stringify([sel, draft]),
    /** The harness whose models must come before `request` is final. */
    pending,
    shown,
    vendor: shown && modelVendorOf(choicesOf(harness), shown.model, shown.source, shown.sourceRef),
  };
}

export type SheetPlan = ReturnType<typeof sheetPlan>;
