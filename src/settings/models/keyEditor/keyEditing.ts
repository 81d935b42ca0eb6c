import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { isCode } from "@/core/api/errors";
import type { ByokConfig, ListByokVendorModelsResponse } from "@/core/contract/account";
import type { Scheduler, TimerHandle } from "@/core/ports";
import { counted } from "@/i18n/counted";
import { errText, t, tf } from "@/i18n/t";
import { textKey } from "@/i18n/textKey";
import { headOf } from "@/timeline/text/cutText";
import { fetchableBase, hostOf, providerOfBase } from "../keyProviders";
import type { KeyProvider } from "../keyProviderTable";
import { defaultPicks } from "../modelLists";

/** An endpoint whose address the user types. */
export const CUSTOM = "custom";

export type ProviderChoice = KeyProvider | typeof CUSTOM;

export type KeyFields = {
  /** Absent until one is chosen for a new key. */
  provider?: ProviderChoice;
  /** What the user calls the key. */
  name: string;
  address: string;
  /** The interface that the endpoint speaks. Only shown: the service finds it out by itself. */
  format: KeyProvider["format"];
  /** Shows the address of a known provider too. */
  editsConnection: boolean;
  /** The key as typed. Empty for a stored one that stays as it is. */
  secret: string;
  /** How far the endpoint's list of models is. */
  listing: "idle" | "loading" | "done" | "error";
  offered: readonly string[];
  /** Those of the offered ones that are recommended. */
  popular: readonly string[];
  /** Those that the model picker is to have. */
  selected: readonly string[];
  assistantModel?: string;
  /** For `t`; empty when nothing is wrong. */
  addressError: string;
  busy: boolean;
};

type Ports = {
  api: Pick<ApiClient, "call">;
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  /** Tells the user something in passing. */
  announce: (text: string) => void;
  /** What was known of the keys may no longer hold, also after a failure: this one may be gone. */
  changed: () => void;
};

/** Shorter texts are taken for a key that is still being typed. */
const SHORTEST_KEY = 9;
const TYPING_MS = 900;
const CHOICE_MS = 300;
const LABEL_MAX = 64;

const knownOf = (provider: ProviderChoice | undefined) =>
  provider === CUSTOM ? undefined : provider;

export const canSave = ({ provider, selected, name, busy }: KeyFields): boolean =>
  !busy && selected.length > 0 && (!!knownOf(provider) || (provider === CUSTOM && !!name.trim()));

/**
 * An API key while it is added or edited. As soon as provider and key are known, the service is asked
 * which models the endpoint has. The typed key is held here and nowhere else.
 */
export class KeyEditing {
  readonly store;
  /** The user has changed the selection, so no list from the endpoint may replace it. */
  private touched = false;
  private timer?: TimerHandle;
  /** The address whose models were asked for last. */
  private asked?: string;
  /** Raised by every request: only the newest one's answer counts. */
  private generation = 0;

  constructor(
    private readonly ports: Ports,
    /** As last loaded; absent for a new key. */
    private stored?: ByokConfig,
  ) {
    const { base_url = "", label = "", models = [], assistant_model } = stored ?? {};
    const known = providerOfBase(base_url);
    this.asked = base_url;
    this.store = createStore<KeyFields>(() => ({
      provider: stored && (known ?? CUSTOM),
      name: label,
      address: base_url,
      format: known?.format ?? "openai",
      editsConnection: false,
      secret: "",
      listing: stored ? "done" : "idle",
      offered: models,
      popular: [],
      selected: models,
      assistantModel: assistant_model,
      addressError: "",
      busy: false,
    }));
  }

  /** Takes the stored key as just loaded, and adds what its endpoint offers to the list. */
  async load(stored: ByokConfig): Promise<void> {
    this.stored = stored;
    const { byok_id, base_url = "" } = stored;
    // Of a provider chosen meanwhile, the stored key's endpoint says nothing.
    const isAbout = () => this.fields.address === base_url;
    if (!isAbout() || !fetchableBase(base_url)) return;
    const answer = await this.ports.api
      .call("account.ListByokVendorModels", { byok_id })
      .catch(() => undefined);
    if (!answer || !isAbout()) return;
    const { models = [], recommended } = answer;
    this.set({
      offered: [...new Set([...this.fields.offered, ...models])],
      popular: defaultPicks(models, recommended),
    });
  }

  choose = (provider: ProviderChoice): void => {
    const previous = knownOf(this.fields.provider)?.name ?? "";
    const { name } = this.fields;
    this.touched = false;
    this.set({ provider, assistantModel: undefined, addressError: "" });
    // Another provider doesn't have the models of the one before.
    if (!this.stored) this.set({ offered: [], popular: [], selected: [], listing: "idle" });
    if (provider === CUSTOM) {
      this.stopListing();
      this.asked = undefined;
      this.set({ address: "", editsConnection: true, ...(!this.stored && { name: "" }) });
      return;
    }
    const { base, format } = provider;
    const named = !this.stored || name === previous ? provider.name : name;
    this.set({ address: base, format, editsConnection: false, name: named });
    this.list(CHOICE_MS);
  };

  /** `atOnce` for a pasted key, which is complete. */
  onSecret = (secret: string, atOnce = false): void => {
    this.set({ secret });
    if (secret.trim().length >= SHORTEST_KEY && this.fields.provider) {
      this.list(atOnce ? 0 : TYPING_MS);
    }
  };

  setAddress = (address: string): void => this.set({ address, addressError: "" });
  /** Only now the address is complete. While it is typed, the key would go to half of it. */
  leaveAddress = (): void => {
    if (this.fields.address.trim() !== this.asked) this.list(0);
  };

  setName = (name: string): void => this.set({ name });
  setFormat = (format: KeyProvider["format"]): void => this.set({ format });
  editConnection = (): void => this.set({ editsConnection: true });
  setAssistantModel = (assistantModel: string): void => this.set({ assistantModel });

  select = (update: (selected: readonly string[]) => readonly string[]): void => {
    this.touched = true;
    this.set({ selected: update(this.fields.selected) });
  };

  /** Says whether it worked; if not, the user has been told why. */
  async save(): Promise<boolean> {
    if (!canSave(this.fields)) return false;
    const { secret, selected } = this.fields;
    const address = this.fields.address.trim();
    if (!address || !(this.stored || secret.trim())) {
      this.set({ editsConnection: true });
      this.ports.announce(t("Enter the Base URL and API key"));
      return false;
    }
    // A stored address was good when it was saved, also a private one.
    if (address !== this.stored?.base_url && !fetchableBase(address)) {
      this.set({ editsConnection: true, addressError: textKey("Use an HTTPS Base URL") });
      return false;
    }
    this.set({ addressError: "", busy: true });
    try {
      const label = await this.write(address);
      const n = selected.length;
      const added = tf(
        counted(n, textKey("Added {name} · {n} model"), textKey("Added {name} · {n} models")),
        {
          name: label || hostOf(address),
          n,
        },
      );
      this.ports.announce(this.stored ? t("Saved") : added);
      return true;
    } catch (error) {
      this.ports.announce(saveErrorText(error));
      return false;
    } finally {
      this.ports.changed();
      this.set({ busy: false });
    }
  }

  /** Forgets the typed key, and what is still to be asked. */
  dispose(): void {
    this.stopListing();
    this.set({ secret: "" });
  }

  private get fields(): KeyFields {
    return this.store.getState();
  }

  private set(fields: Partial<KeyFields>): void {
    this.store.setState(fields);
  }

  private async write(address: string): Promise<string> {
    const { api } = this.ports;
    const { provider, name, secret, selected, assistantModel } = this.fields;
    const known = knownOf(provider);
    const label = headOf(name.trim() || known?.name || "", LABEL_MAX);
    const api_key = secret.trim() || undefined;
    const chosen = assistantModel && selected.includes(assistantModel) ? assistantModel : undefined;
    const fields = { models: selected, assistant_model: chosen, vendor: known?.vendor };
    const { byok_id, base_url, assistant_model } = this.stored ?? {};
    if (byok_id) {
      await api.call("account.UpdateByok", {
        byok_id,
        ...fields,
        label,
        api_key,
        base_url: address === base_url ? undefined : address,
        reset_assistant_model: !chosen && assistant_model ? true : undefined,
      });
    } else if (api_key) {
      const added = { ...fields, api_key, base_url: address, label: label || undefined };
      await api.call("account.AddByok", added);
    }
    return label;
  }

  /** Asks which models the endpoint has, once the delay has passed without another request. */
  private list(delay: number): void {
    const base_url = this.fields.address.trim();
    const api_key = this.fields.secret.trim();
    if (!fetchableBase(base_url) || !(api_key || this.stored)) {
      this.stopListing();
      return;
    }
    this.ports.scheduler.clearTimeout(this.timer);
    this.asked = base_url;
    this.set({ listing: "loading" });
    this.generation += 1;
    const { generation } = this;
    const query = api_key ? { base_url, api_key } : { byok_id: this.stored?.byok_id, base_url };
    const settle = (use: () => void) => {
      if (generation === this.generation) use();
    };
    this.timer = this.ports.scheduler.setTimeout(() => {
      this.ports.api.call("account.ListByokVendorModels", query).then(
        (answer) => settle(() => this.listed(answer)),
        () => settle(() => this.set({ listing: "error" })),
      );
    }, delay);
  }

  private listed({ models = [], recommended }: ListByokVendorModelsResponse): void {
    const popular = defaultPicks(models, recommended);
    this.set({ offered: models, popular, listing: "done" });
    if (!this.stored && !this.touched) this.set({ selected: popular });
  }

  /** Whatever is under way was asked of another endpoint. */
  private stopListing(): void {
    this.generation += 1;
    this.ports.scheduler.clearTimeout(this.timer);
    if (this.fields.listing === "loading") this.set({ listing: this.stored ? "done" : "idle" });
  }
}

function saveErrorText(error: unknown): string {
  if (isCode(error, "LIMIT_EXCEEDED")) return t("You can add up to 10 API keys");
  if (isCode(error, "INVALID_ARGUMENT")) return t("Check the Base URL and API key");
  return errText(error, t("Couldn’t save. Try again."));
}
