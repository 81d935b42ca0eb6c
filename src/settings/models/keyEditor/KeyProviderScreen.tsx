/*
 * Offers the known providers in two groups, and a custom endpoint below them, for the key being
 * edited. The current choice and the function that changes it come from the shared `keyDraft`
 * store, so the page keeps nothing but the search text. Tapping a row hands the choice to the
 * editor and closes the page.
 */
import { useState } from "react";
import { useStore } from "zustand";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { Group, Row, Screen } from "@/design";
import { useT } from "@/i18n/useT";
import { hostOf, keyProviderMark, searchProviders } from "../keyProviders";
import type { KeyProvider } from "../keyProviderTable";
import { SearchWrap } from "../views/SearchWrap";
import { SourceLogo } from "../views/SourceLogo";
import { Tick } from "../views/Tick";
import { keyDraft } from "./keyDraft";
import { CUSTOM, type ProviderChoice } from "./keyEditing";

/** Picks whose endpoint the key in the editor is for. */
export function KeyProviderScreen() {
  const { t } = useT();
  const draft = useStore(keyDraft, ({ provider }) => provider);
  const close = useCloseScreen();
  const [query, setQuery] = useState("");
  useModalHeader();

  const choose = (provider: ProviderChoice) => {
    // Without a shared draft nothing is picked and the page just closes.
    draft?.pick(provider);
    close();
  };
  const found = searchProviders(query);
  // Gives null for a group without matches, so no heading stands over an empty card. The tick
  // compares objects by identity, so the draft has to hold the same provider object that the
  // search returns.
  const group = (label: string, wanted: KeyProvider["group"]) => {
    const rows = found.filter((provider) => provider.group === wanted);
    return rows.length > 0 ? (
      <Group label={label}>
        {rows.map((provider) => (
          <Row
            key={provider.id}
            icon={<SourceLogo kind="key" mark={keyProviderMark(provider.id)} />}
            title={provider.name}
            sub={hostOf(provider.base)}
            subLines={1}
            trailing={draft?.value === provider ? <Tick /> : null}
            chevron={false}
            onPress={() => choose(provider)}
          />
        ))}
      </Group>
    ) : null;
  };
  // The custom row is not part of `found`, so it stays whatever is searched for.
  return (
    <Screen grouped>
      <SearchWrap value={query} onChangeText={setQuery} placeholder={t("Search providers")} />
      {group(t("Gateways"), "gw")}
      {group(t("Model providers"), "vd")}
      <Group label={t("Other")}>
        <Row
          icon={<SourceLogo kind="key" />}
          title={t("Custom")}
          sub={t("Your own Base URL")}
          trailing={draft?.value === CUSTOM ? <Tick /> : null}
          chevron={false}
          onPress={() => choose(CUSTOM)}
        />
      </Group>
    </Screen>
  );
}
