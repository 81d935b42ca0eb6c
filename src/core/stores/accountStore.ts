/*
 * Keeps what is known of the account and its models in one zustand store. Plain setters hand their
 * values to `patched`, while choices are filed by harness and models by the key that `catalogKey`
 * builds. The three actions that make models stale drop data and raise `revision` in a single
 * write, so no subscriber sees one without the other.
 */
import { createStore, type StoreApi } from "zustand/vanilla";
import { type Keyed, keyed, withKey, withoutKey } from "../keyed";
import { patched } from "./patched";

export type AccountState = {
  status: string;
  userId?: string;
  modelConfig?: unknown;
  balance?: unknown;
  manifests?: unknown;
  /** By `catalogKey`. */
  catalogModels: Keyed<unknown>;
  choicesByHarness: Keyed<unknown>;
  /** Rises whenever models have to be asked for again. */
  revision: number;
  setAccount(account: { status: string; userId?: string }): void;
  setModelConfig(config: unknown): void;
  setBalance(balance: unknown): void;
  setManifests(manifests: unknown): void;
  setModelChoices(harness: string, choices: unknown): void;
  setCatalogModels(key: string, models: unknown): void;
  /** Drops all that is known of the models, or the choices of one harness. */
  invalidate(scope?: { harness?: string }): void;
  applyModelConfig(config: unknown): void;
  resetAccountData(): void;
};

export type AccountStore = StoreApi<AccountState>;

export function createAccountStore(): AccountStore {
  return createStore<AccountState>()((set) => {
    const patch = (values: Partial<AccountState>) => set((state) => patched(state, values));
    return {
      status: "unknown",
      catalogModels: keyed(),
      choicesByHarness: keyed(),
      revision: 0,
      // `userId` is named in the patch even when the account has none, so the patch then carries
      // undefined for it.
      setAccount: ({ status, userId }) => patch({ status, userId }),
      setModelConfig: (modelConfig) => patch({ modelConfig }),
      setBalance: (balance) => patch({ balance }),
      setManifests: (manifests) => patch({ manifests }),
      setModelChoices: (harness, choices) =>
        set((state) =>
          patched(state, {
            choicesByHarness: withKey(state.choicesByHarness, harness, choices),
          }),
        ),
      setCatalogModels: (key, models) =>
        set((state) =>
          patched(state, { catalogModels: withKey(state.catalogModels, key, models) }),
        ),
      // With a harness, just that harness loses its choices and `catalogModels` stays. A scope
      // without one, such as `{}`, counts as no scope and empties both maps. The revision rises
      // even if nothing was held.
      invalidate: (scope) =>
        set((state) => ({
          revision: state.revision + 1,
          ...(scope?.harness
            ? { choicesByHarness: withoutKey(state.choicesByHarness, scope.harness) }
            : { choicesByHarness: keyed(), catalogModels: keyed() }),
        })),
      // The catalog survives a new config; the choices of every harness don't.
      applyModelConfig: (modelConfig) =>
        set((state) => ({ modelConfig, choicesByHarness: keyed(), revision: state.revision + 1 })),
      // Status and user id stay. The revision goes on from its last value instead of returning to
      // 0, so whoever compares it still notices a change.
      resetAccountData: () =>
        set((state) => ({
          modelConfig: undefined,
          balance: undefined,
          manifests: undefined,
          choicesByHarness: keyed(),
          catalogModels: keyed(),
          revision: state.revision + 1,
        })),
    };
  });
}

/**
 * `setCatalogModels` takes the finished key but `selectCatalogModels` builds it here, so models
 * filed under any other form are never found.
 */
export function catalogKey(harness: string, credentialSource: string): string {
  return `${harness}:${credentialSource}`;
}

export const selectModelConfig = (state: AccountState) => state.modelConfig;
export const selectBalance = (state: AccountState) => state.balance;
export const selectAccountRevision = (state: AccountState) => state.revision;
export const selectManifests = (state: AccountState) => state.manifests;

/**
 * Gives undefined as long as nothing is filed for the harness, also right after an invalidation.
 */
export const selectModelChoices = (harness: string) => (state: AccountState) =>
  state.choicesByHarness[harness];

export const selectCatalogModels =
  (harness: string, credentialSource: string) => (state: AccountState) =>
    state.catalogModels[catalogKey(harness, credentialSource)];
