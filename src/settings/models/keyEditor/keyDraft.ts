import { createStore } from "zustand/vanilla";
import type { KeyFields, ProviderChoice } from "./keyEditing";

export type KeyDraft = {
  provider?: { value?: ProviderChoice; pick: (provider: ProviderChoice) => void };
  models?: {
    /** What the endpoint offers. */
    list: readonly string[];
    /** The popular ones among them. */
    rec: readonly string[];
    sel: readonly string[];
    setSel: (update: (selected: readonly string[]) => readonly string[]) => void;
  };
};

const EMPTY: KeyDraft = { provider: undefined, models: undefined };

/** What the key editor shares with the two pages on which it has a provider and models picked. */
export const keyDraft = createStore<KeyDraft>(() => EMPTY);

type Editing = {
  choose: NonNullable<KeyDraft["provider"]>["pick"];
  select: NonNullable<KeyDraft["models"]>["setSel"];
};

export function shareDraft({ choose, select }: Editing, fields: KeyFields): void {
  const { provider, offered, popular, selected } = fields;
  keyDraft.setState({
    provider: { value: provider, pick: choose },
    models: { list: offered, rec: popular, sel: selected, setSel: select },
  });
}

/** The editor goes, and the typed key with it. */
export const clearDraft = (): void => keyDraft.setState(EMPTY);
