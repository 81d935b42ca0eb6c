import { useState } from "react";
import { useCall } from "@/common/load/useCall";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { PageState } from "@/common/views/PageState";
import { MutedRow } from "@/common/views/rowParts";
import type { ByokConfig } from "@/core/contract/account";
import type { CatalogModel } from "@/core/contract/catalog";
import { Group, Row, Screen, showToast } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { ToastPage } from "../kit/ToastPage";
import { UnloadedPage } from "../kit/UnloadedPage";
import { addModel, candidates, popular, searchModels } from "./modelLists";
import { splitByoks } from "./modelSources";
import { vendorOfModel } from "./modelVendors";
import { useModelConfig } from "./useModelConfig";
import { useModelListWriter } from "./useModelListWriter";
import { AddButton, Added, ModelLogo } from "./views/modelRowParts";
import { SearchWrap } from "./views/SearchWrap";

/** Adds models that the plan includes to those that the picker offers. */
export function AddModelsScreen() {
  const { t } = useT();
  const config = useModelConfig();
  const catalog = useCall("catalog.ListModels", { credential_source: "managed_quota_key" });
  useModalHeader();

  if (!config.data) return <UnloadedPage load={config} />;
  // Without the catalogue there is still the list itself.
  if (!catalog.data && !catalog.error) return <PageState grouped state="loading" />;
  const { managed } = splitByoks(config.data);
  if (!managed?.byok_id) {
    return (
      <PageState
        grouped
        state="empty"
        icon="client-plus"
        title={t("Add models")}
        empty={t("Plus models aren’t available yet.")}
      />
    );
  }
  return <AddModels managed={managed} catalog={catalog.data?.items} />;
}

type AddModelsProps = {
  managed: ByokConfig;
  catalog: readonly CatalogModel[] | undefined;
};

function AddModels({ managed, catalog }: AddModelsProps) {
  const { t, tf } = useT();
  const { models, run } = useModelListWriter(managed);
  const [query, setQuery] = useState("");
  const all = candidates(catalog, models);
  const searching = query.trim() !== "";
  const shown = searching ? searchModels(all, query) : popular(all);
  const n = shown.length;

  async function add(name: string) {
    const result = await run((list) => ({ ok: true, models: addModel(list, name) }));
    if (!result.ok) showToast(t("Couldn’t save. Try again."));
  }

  return (
    <ToastPage>
      <Screen grouped keyboardDismissMode="on-drag">
        <SearchWrap
          value={query}
          onChangeText={setQuery}
          noMatches={n === 0}
          placeholder={tf(
            counted(
              all.length,
              textKey("Search {n} model included in Plus"),
              textKey("Search {n} models included in Plus"),
            ),
            { n: all.length },
          )}
        />
        <Group
          label={
            searching
              ? tf(counted(n, textKey("{n} result"), textKey("{n} results")), { n })
              : t("Popular")
          }
        >
          {shown.map(({ name, display = name }) => (
            <Row
              key={name}
              icon={<ModelLogo name={name} />}
              title={display}
              sub={t(vendorOfModel(name))}
              trailing={
                models.includes(name) ? (
                  <Added />
                ) : (
                  <AddButton
                    label={tf("Add model {name}", { name: display })}
                    onPress={() => void add(name)}
                  />
                )
              }
            />
          ))}
          {n === 0 ? <MutedRow title={t("No matching models")} /> : null}
        </Group>
      </Screen>
    </ToastPage>
  );
}
