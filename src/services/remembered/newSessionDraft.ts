import { createStore, type StoreApi } from "zustand/vanilla";
import type { ParamsOf } from "@/core/contract/calls";
import { fieldsOf, textOf } from "@/core/contract/outsideData";
import { type HarnessKind, HarnessKindValues } from "@/core/contract/values/runners";
import {
  type PermissionMode,
  PermissionModeValues,
  type ReasoningEffort,
  ReasoningEffortValues,
} from "@/core/contract/values/sessions";
import type { KvStorage } from "@/core/ports";
import { chosen, oneOf } from "./storedRecord";

/** How the next session's agent runs. What isn't chosen is absent. */
export type NewSessionDraft = {
  harness: HarnessKind;
  model?: string;
  reasoning_effort?: ReasoningEffort;
  permission_mode?: PermissionMode;
  /** Where the model's credential comes from. This field and those below aren't stored. */
  credential_source?: string;
  /** The account or key within that source. */
  source_ref?: string;
  /** For a subscription, who sells it. */
  subscription_provider?: string;
  radazevid?: true;
};

/** A field that is set to undefined is removed. */
export type NewSessionDraftPatch = {
  [Field in keyof NewSessionDraft]?: NewSessionDraft[Field] | undefined;
};

export type NewSessionDraftStore = {
  store: StoreApi<NewSessionDraft>;
  get(): NewSessionDraft;
  update(patch: NewSessionDraftPatch): void;
  reset(): void;
  /** Binds the draft to a user and shows what that user last chose; without one it clears. */
  load(userId: string | null | undefined): Promise<void>;
  /** Back to the default, for nobody. What is stored stays. */
  clear(): void;
};

const NAMESPACE = "prefs";
export const NEW_SESSION_DRAFT_KEY = "wb.newTask.model";
export const newSessionDraftKey = (userId: string) => `${NEW_SESSION_DRAFT_KEY}.${userId}`;

export const DEFAULT_NEW_SESSION_DRAFT: NewSessionDraft = Object.freeze({ harness: "claude_code" });

export function parseDraft(value: unknown): NewSessionDraft {
  const stored = fieldsOf(value);
  const harness = oneOf(HarnessKindValues, stored.harness);
  // The other choices were made for that harness.
  if (!harness) return DEFAULT_NEW_SESSION_DRAFT;
  return chosen({
    harness,
    model: textOf(stored.model),
    reasoning_effort: oneOf(ReasoningEffortValues, stored.reasoning_effort),
    permission_mode: oneOf(PermissionModeValues, stored.permission_mode),
  });
}

/** The draft says what to run with. A permission mode alone doesn't. */
export function hasModelChoice(draft: NewSessionDraft | undefined): boolean {
  if (!draft) return false;
  const { harness, model, reasoning_effort, credential_source, radazevid } = draft;
  const named = Boolean(model || reasoning_effort || credential_source || radazevid);
  return named || harness !== DEFAULT_NEW_SESSION_DRAFT.harness;
}

/** The part that is stored. */
export function serializeDraft(draft: NewSessionDraft): NewSessionDraft {
  const { harness, model, reasoning_effort, permission_mode } = draft;
  return chosen({ harness, model: model || undefined, reasoning_effort, permission_mode });
}

/** A draft, or a choice of the same form from the service, whose values this client needn't know. */
type DraftLike = Omit<NewSessionDraft, "harness" | "reasoning_effort"> & {
  harness: string;
  reasoning_effort?: string;
};

/** The draft as "session.CreateSession" takes it. */
export function draftToCreateFields(draft: DraftLike) {
  const { credential_source, source_ref, subscription_provider, radazevid } = draft;
  const subscription = credential_source === "user_subscription";
  return chosen<ParamsOf<"session.CreateSession">>({
    harness: draft.harness,
    model: draft.model || undefined,
    reasoning_effort: draft.reasoning_effort || undefined,
    permission_mode: draft.permission_mode,
    radazevid,
    credential_source,
    subscription_provider: subscription ? subscription_provider || undefined : undefined,
    subscription_account_id: subscription ? source_ref || undefined : undefined,
    byok_key_id: credential_source === "user_api_key" ? source_ref || undefined : undefined,
  });
}

export function createNewSessionDraft(storage: KvStorage): NewSessionDraftStore {
  const store = createStore<NewSessionDraft>()(() => DEFAULT_NEW_SESSION_DRAFT);
  let user: string | undefined;
  let loaded = false;
  /** An edit made while the stored draft is still being read wins over it. */
  let edited = false;
  let generation = 0;

  function bind(userId: string | undefined) {
    generation += 1;
    user = userId;
    loaded = false;
    edited = false;
    store.setState(DEFAULT_NEW_SESSION_DRAFT, true);
  }

  function save() {
    if (!user || !loaded) return;
    const draft = serializeDraft(store.getState());
    storage.set(NAMESPACE, newSessionDraftKey(user), draft).catch(() => {});
  }

  function change(draft: NewSessionDraft) {
    edited = true;
    store.setState(draft, true);
    save();
  }

  return {
    store,
    get: store.getState,
    update(patch) {
      const { harness, ...rest } = { ...store.getState(), ...patch };
      change(chosen({ harness: harness || DEFAULT_NEW_SESSION_DRAFT.harness, ...rest }));
    },
    reset: () => change(DEFAULT_NEW_SESSION_DRAFT),
    async load(userId) {
      if (!userId) {
        bind(undefined);
        return;
      }
      if (userId === user) return;
      bind(userId);
      const began = generation;
      const stored = await storage
        .get(NAMESPACE, newSessionDraftKey(userId))
        .catch(() => undefined);
      if (began !== generation) return;
      loaded = true;
      if (edited) save();
      else store.setState(parseDraft(stored), true);
    },
    clear: () => bind(undefined),
  };
}
