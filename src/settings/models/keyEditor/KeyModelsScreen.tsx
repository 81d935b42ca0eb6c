/*
 * Lets the user put models into the selection of the key being edited, which lives in the shared
 * `keyDraft` store and not here. An empty search lists the popular models, and a typed one filters
 * what the endpoint offers. A name that the endpoint doesn't list can be added as typed. Changes
 * go out through `setSel` as update functions, and the rows read the selection back from the
 * draft.
 */
import { useState } from "react";
import { useStore } from "zustand";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { MutedRow } from "@/common/views/rowParts";
import { Group, Row, RowIcon, Screen } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { addModel } from "../modelLists";
import { shortName } from "../modelVendors";
import { AddButton, Added, ModelLogo } from "../views/modelRowParts";
import { SearchWrap } from "../views/SearchWrap";
import { type KeyDraft, keyDraft } from "./keyDraft";

const MOST_RESULTS = 60;

/** Picks models for the key in the editor: popular ones, any that its endpoint offers, or one by name. */
export function KeyModelsScreen() {
  const { t } = useT();
  // Undefined while no editor shares its draft, in which case the page shows a single muted row.
  const draft = useStore(keyDraft, ({ models }) => models);
  useModalHeader();
  return (
    <Screen grouped>
      {draft ? (
        <Picker {...draft} />
      ) : (
        <Group>
          <MutedRow title={t("No matching models")} />
        </Group>
      )}
    </Screen>
  );
}

function Picker({ list, rec, sel, setSel }: NonNullable<KeyDraft["models"]>) {
  const { t, tf } = useT();
  const [query, setQuery] = useState("");
  const name = query.trim();
  // Matching ignores case, but `name` keeps it for adding: " My/Model " searches for "my/model"
  // and adds "My/Model".
  const wanted = name.toLowerCase();
  const found = wanted
    ? list.filter((model) => model.toLowerCase().includes(wanted)).slice(0, MOST_RESULTS)
    : rec;
  // Looks through the whole list and not the shortened `found`, so an exact match beyond the first
  // 60 still keeps the row for adding by name away.
  const isOffered = list.some((model) => model.toLowerCase() === wanted);
  const add = (model: string) => setSel((selected) => addModel(selected, model));

  // True for an empty `rec` as well, but then the action that uses it is left out.
  const allIn = rec.every((model) => sel.includes(model));
  // Deselecting takes out the popular models alone. With "a/two" and "b/four" popular and
  // "own/model" selected too, "own/model" stays.
  const toggleAll = () =>
    setSel((selected) =>
      allIn
        ? selected.filter((model) => !rec.includes(model))
        : rec.reduce<readonly string[]>(addModel, selected),
    );
  // Counted after the cut, so it is the number of rows shown and at most 60.
  const n = found.length;
  const results = { label: tf(counted(n, textKey("{n} result"), textKey("{n} results")), { n }) };
  const popular = {
    label: t("Popular"),
    action:
      rec.length > 0
        ? { label: allIn ? t("Deselect all") : t("Select all"), onPress: toggleAll }
        : undefined,
    footer: t(
      "Popular picks follow how often each model is used on {brand}. Selected models show up in the model picker.",
    ),
  };
  return (
    <>
      <SearchWrap
        value={query}
        onChangeText={setQuery}
        placeholder={tf(
          counted(
            list.length,
            textKey("Search {n} model or add by name"),
            textKey("Search {n} models or add by name"),
          ),
          { n: list.length },
        )}
      />
      <Group {...(wanted ? results : popular)}>
        {found.map((model) => (
          <Row
            key={model}
            icon={<ModelLogo name={model} />}
            title={shortName(model)}
            sub={model}
            subMono
            subLines={1}
            trailing={
              sel.includes(model) ? (
                <Added />
              ) : (
                <AddButton
                  label={tf("Add model {name}", { name: shortName(model) })}
                  onPress={() => add(model)}
                />
              )
            }
          />
        ))}
        {wanted && !isOffered ? (
          <Row
            icon={<RowIcon name="plus" />}
            title={tf("Add “{name}”", { name })}
            tone="accent"
            wraps
            chevron={false}
            onPress={() => {
              add(name);
              // Emptying the search brings back the popular models.
              setQuery("");
            }}
          />
        ) : null}
        {found.length === 0 && !wanted ? <MutedRow title={t("No matching models")} /> : null}
      </Group>
    </>
  );
}
