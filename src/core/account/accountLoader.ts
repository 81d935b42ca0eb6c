import { AbortFlag } from "../api/abortFlag";
import type { ApiClient } from "../api/apiClient";
import { isNotFound, ZhEnError } from "../api/errors";
import type { Balance, ModelConfig } from "../contract/account";
import type { ReplyOf } from "../contract/calls";
import type {
  ChosenModel,
  ModelChoiceGroup,
  ModelChoices,
  UnavailableSubscription,
} from "../contract/catalog";
import type { ZhEnMsg } from "../pair";
import { type AccountStore, catalogKey } from "../stores/accountStore";
import { setAutoSourceFallback } from "./sourceFallback";

/** Model lists are asked for again after so long. */
export const CHOICES_TTL_MS = 5000;
/** How old choices may get for callers of `refreshChoices` that have no wish of their own. */
export const MODEL_CHOICES_REFRESH_MS = 600_000;

const SIGNED_OUT: ZhEnMsg = { zh: "已退出登录", en: "Signed out" };

/** `null` where the service couldn't be asked, or has none. */
type HarnessChoices = {
  groups: readonly ModelChoiceGroup[] | null;
  defaultChoice?: ChosenModel;
  unavailableSubscriptions?: readonly UnavailableSubscription[];
  fetchedAt: number;
};

type CatalogItem = NonNullable<ReplyOf<"catalog.ListModels">["items"]>[number];
type Manifest = NonNullable<ReplyOf<"catalog.ListManifests">["items"]>[number];

type CatalogModels = { models: readonly CatalogItem[] | null; fetchedAt: number };
type Manifests = readonly Manifest[] | null;

export type AccountLoader = {
  readonly store: AccountStore;
  ensureModelConfig(force?: boolean): Promise<ModelConfig>;
  ensureChoices(harness: string, force?: boolean): Promise<HarnessChoices>;
  /** Loads choices again that are at least so old; gives what is there when there is no reason to. */
  refreshChoices(harness: string, maxAgeMs: number): Promise<HarnessChoices | undefined>;
  ensureManifests(): Promise<Manifests>;
  ensureCatalogModels(harness: string, credentialSource: string): Promise<CatalogModels>;
  /** `null` for an account without one. */
  ensureBalance(force?: boolean): Promise<Balance | null>;
  setAutoSourceFallback(enabled: boolean): Promise<void>;
  /** Takes a configuration that a write has answered with. */
  applyModelConfig(config: ModelConfig): void;
  /** What is loaded counts as outdated: all of it, or the choices of one harness. */
  invalidate(harness?: string): void;
  dispose(): void;
};

/** One kind of data, from being asked for to being stored. */
class Slot<T = unknown> {
  /** Raised when what is stored or on its way no longer counts. */
  version = 0;
  /** The version at which the store was last written. */
  loadedVersion: number | undefined;
  inFlight: { version: number; result: Promise<T> } | undefined;

  get current(): boolean {
    return this.loadedVersion === this.version;
  }
}

type Load<T> = {
  fetch(): Promise<T>;
  write(value: T): void;
  /** The result of a load whose user signed out before it ended. */
  signedOut(): T;
  /** Begins once more, for a load that was outdated before it ended. */
  again(): Promise<T>;
};

/** The client joins equal reads, and a forced load would get the answer that it is to replace. */
const alone = () => ({ signal: new AbortFlag() });

/**
 * Fills the account store, asks for each thing once at a time, and drops what comes too late.
 *
 * Whoever makes one also calls the store's `setAccount` at each sign-in and sign-out: only by that
 * does the loader know that an answer was meant for somebody else.
 */
export function createAccountLoader(
  store: AccountStore,
  call: ApiClient["call"],
  now: () => number,
): AccountLoader {
  const slots = new Map<string, Slot>();
  const slotOf = <T>(key: string): Slot<T> => {
    const slot = slots.get(key) ?? new Slot();
    slots.set(key, slot);
    return slot as Slot<T>;
  };
  const modelConfig = slotOf<ModelConfig>("modelConfig");
  const balance = slotOf<Balance | null>("balance");
  const manifests = slotOf<Manifests>("manifests");
  const choicesOf = (harness: string) => slotOf<HarnessChoices>(`choices:${harness}`);

  const once = <T>(slot: Slot<T>, force: boolean, load: Load<T>): Promise<T> => {
    if (force) slot.version += 1;
    else if (slot.inFlight?.version === slot.version) return slot.inFlight.result;
    const { version } = slot;
    const outdated = () =>
      store.getState().status === "signedOut" ? load.signedOut() : load.again();
    const result = load.fetch().then(
      (value) => {
        if (slot.version !== version) return outdated();
        load.write(value);
        slot.loadedVersion = version;
        return value;
      },
      (error: unknown) => {
        if (slot.version !== version) return outdated();
        throw error;
      },
    );
    const flight = { version, result };
    slot.inFlight = flight;
    const settled = () => {
      if (slot.inFlight === flight) slot.inFlight = undefined;
    };
    result.then(settled, settled);
    return result;
  };

  const refuse = (): never => {
    throw new ZhEnError(SIGNED_OUT);
  };

  const storedChoices = (harness: string) =>
    store.getState().choicesByHarness[harness] as HarnessChoices | undefined;

  const loadChoices = (harness: string, force: boolean, held?: HarnessChoices) =>
    once(choicesOf(harness), force, {
      fetch: () =>
        call("catalog.ListModelChoices", { harness }, alone()).then(
          (reply) => choicesFrom(reply, now()),
          () => ({ ...(held ?? { groups: null }), fetchedAt: now() }),
        ),
      write: (value) => store.getState().setModelChoices(harness, value),
      signedOut: () => ({ groups: null, fetchedAt: now() }),
      again: () => loader.ensureChoices(harness),
    });

  const raiseAll = () => {
    for (const slot of slots.values()) slot.version += 1;
  };

  const unsubscribe = store.subscribe((state, before) => {
    const left = state.status !== before.status && state.status === "signedOut";
    if (state.userId === before.userId && !left) return;
    raiseAll();
    for (const slot of slots.values()) slot.loadedVersion = undefined;
    state.resetAccountData();
  });

  const loader: AccountLoader = {
    store,

    async ensureModelConfig(force = false) {
      const stored = store.getState().modelConfig as ModelConfig | undefined;
      if (!force && stored !== undefined && modelConfig.current) return stored;
      return once(modelConfig, force, {
        fetch: () => call("account.GetModelConfig", {}, alone()),
        write: (value) => store.getState().setModelConfig(value),
        signedOut: refuse,
        again: () => loader.ensureModelConfig(),
      });
    },

    async ensureChoices(harness, force = false) {
      const stored = storedChoices(harness);
      const fresh = stored && now() - stored.fetchedAt < CHOICES_TTL_MS;
      if (!force && fresh && choicesOf(harness).current) return stored;
      return loadChoices(harness, force);
    },

    async refreshChoices(harness, maxAgeMs) {
      const stored = storedChoices(harness);
      if (!stored || now() - stored.fetchedAt < maxAgeMs) return stored;
      return loadChoices(harness, true, stored);
    },

    async ensureManifests() {
      const stored = store.getState().manifests as Manifests | undefined;
      if (stored !== undefined && manifests.current) return stored;
      return once(manifests, false, {
        fetch: () =>
          call("catalog.ListManifests", {}, alone()).then(
            ({ items = [] }) => items.filter(({ status }) => status === "published"),
            () => null,
          ),
        write: (value) => store.getState().setManifests(value),
        signedOut: () => null,
        again: () => loader.ensureManifests(),
      });
    },

    async ensureCatalogModels(harness, credentialSource) {
      const key = catalogKey(harness, credentialSource);
      const slot = slotOf<CatalogModels>(`catalog:${key}`);
      const stored = store.getState().catalogModels[key] as CatalogModels | undefined;
      if (stored && slot.current && now() - stored.fetchedAt < CHOICES_TTL_MS) return stored;
      return once(slot, false, {
        fetch: () =>
          call("catalog.ListModels", { harness, credential_source: credentialSource }, alone())
            .then(
              ({ items = [] }) => items.filter(({ status }) => status === "available"),
              () => null,
            )
            .then((models) => ({ models, fetchedAt: now() })),
        write: (value) => store.getState().setCatalogModels(key, value),
        signedOut: () => ({ models: null, fetchedAt: now() }),
        again: () => loader.ensureCatalogModels(harness, credentialSource),
      });
    },

    async ensureBalance(force = false) {
      const stored = store.getState().balance as Balance | null | undefined;
      if (!force && stored !== undefined && balance.current) return stored;
      return once(balance, force, {
        fetch: () =>
          call("account.GetBalance", {}, alone()).catch((error: unknown) => {
            if (isNotFound(error)) return null;
            throw error;
          }),
        write: (value) => store.getState().setBalance(value),
        signedOut: refuse,
        again: () => loader.ensureBalance(),
      });
    },

    async setAutoSourceFallback(enabled) {
      const { userId } = store.getState();
      const config = await setAutoSourceFallback(call, enabled);
      // The answer may have come after the user has changed.
      if (store.getState().userId === userId) loader.applyModelConfig(config);
    },

    applyModelConfig(config) {
      modelConfig.version += 1;
      modelConfig.loadedVersion = modelConfig.version;
      for (const [key, slot] of slots) if (key.startsWith("choices:")) slot.version += 1;
      store.getState().applyModelConfig(config);
    },

    invalidate(harness) {
      if (harness === undefined) raiseAll();
      else choicesOf(harness).version += 1;
      store.getState().invalidate(harness === undefined ? undefined : { harness });
    },

    dispose: unsubscribe,
  };
  return loader;
}

function choicesFrom(
  { groups = [], default_choice, unavailable_subscriptions }: ModelChoices,
  fetchedAt: number,
): HarnessChoices {
  const usable = groups.map((group) => ({
    ...group,
    models: group.models?.filter(({ status }) => status === "available"),
  }));
  const some = usable.some(({ models }) => models && models.length > 0);
  const choices: HarnessChoices = { groups: some ? usable : null, fetchedAt };
  if (some && default_choice) choices.defaultChoice = default_choice;
  if (unavailable_subscriptions?.length) {
    choices.unavailableSubscriptions = unavailable_subscriptions;
  }
  return choices;
}
