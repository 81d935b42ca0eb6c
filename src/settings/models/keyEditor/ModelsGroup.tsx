/*
 * Shows the models selected for a key, or what stands in their place until the endpoint's list is
 * there. `fields.listing` decides: placeholder rows while loading, a hint or an error in any other
 * state before "done", and then the rows. Removing a model goes through `editing.select`, and
 * adding one happens on the KeyModels page.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { MutedRow } from "@/common/views/rowParts";
import { Caption, Group, Icon, pick, side, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { shortName } from "../modelVendors";
import { ModelLogo } from "../views/modelRowParts";
import { SwipeRow } from "../views/SwipeRow";
import type { KeyEditing, KeyFields } from "./keyEditing";

/** The models that the picker gets from this key. */
export function ModelsGroup({ editing, fields }: { editing: KeyEditing; fields: KeyFields }) {
  const { t, tf } = useT();
  const navigation = useNavigation();
  // The model whose row is swiped open. One value for the whole list means that opening a second
  // row closes the first.
  const [open, setOpen] = useState<string>();
  const { listing, selected, provider } = fields;
  const label = t("Models");

  if (listing === "loading") {
    return (
      <Group label={label}>
        <Fetching />
      </Group>
    );
  }
  // A failed listing ends up here too, where its error text takes the place of the hint.
  if (listing !== "done") {
    const hint = provider
      ? t("Add the key to get popular models")
      : t("Choose a provider and add a key to get popular models");
    return (
      <Group label={label}>
        <ModelsHint>
          {listing === "error" ? t("Couldn’t load models. Check the Base URL and API key.") : hint}
        </ModelsHint>
      </Group>
    );
  }
  const remove = (model: string) => {
    // Forgets the open row as well, or the same model would come back swiped open if it were added
    // again.
    setOpen(undefined);
    // Filters the selection that `select` hands over, not the `selected` of this render, which may
    // be older.
    editing.select((models) => models.filter((one) => one !== model));
  };
  return (
    <Group
      label={label}
      action={{
        icon: "plus",
        label: t("Add models"),
        onPress: () => navigation.navigate("KeyModels"),
      }}
      footer={t("Selected models show up in the model picker. Swipe left to remove.")}
    >
      {selected.map((model) => (
        <SwipeRow
          key={model}
          icon={<ModelLogo name={model} />}
          title={shortName(model)}
          sub={model}
          mono
          open={open === model}
          onOpen={(opens) => setOpen(opens ? model : undefined)}
          action={t("Remove")}
          actionLabel={tf("Remove model {name}", { name: shortName(model) })}
          onAction={() => remove(model)}
        />
      ))}
      {selected.length === 0 ? <MutedRow title={t("No models yet — tap + to add")} /> : null}
    </Group>
  );
}

/** Says what is missing before models can be shown. */
function ModelsHint({ children }: { children: string }) {
  const { color } = useTheme();
  return (
    <View style={styles.hint}>
      <Icon name="sparkles" size={20} color={color.textTertiary} />
      <Caption center>{children}</Caption>
    </View>
  );
}

/**
 * The widths are also the React keys of the placeholder rows, so no two may be equal.
 */
const BARS = ["46%", "55%", "64%", "73%"] as const;

/** Rows in the place of those that are on their way. */
function Fetching() {
  const { t } = useT();
  const { color } = useTheme();
  const { root } = pick(useSpec("list-row"));
  // Height and side padding come from the list row's spec, so the placeholders follow its
  // measures. `side` counts from the top clockwise: 3 is left and 1 is right.
  const row = [
    styles.fetching,
    { minHeight: root.h, paddingLeft: side(root.padding, 3), paddingRight: side(root.padding, 1) },
  ];
  return (
    <View aria-busy>
      <View style={row}>
        <Icon name="sparkles" size={16} color={color.textTertiary} />
        <Caption>{t("Popular · fetching…")}</Caption>
      </View>
      {BARS.map((width) => (
        <View key={width} style={row}>
          <View style={[styles.dot, { backgroundColor: color.fillHover }]} />
          <View style={[styles.bar, { width, backgroundColor: color.fillHover }]} />
        </View>
      ))}
    </View>
  );
}

/**
 * The radii of `dot` and `bar` are half their heights, 9 of 18 and 5 of 10, which rounds them
 * fully.
 */
const styles = StyleSheet.create({
  hint: { alignItems: "center", gap: 8, paddingVertical: 20, paddingHorizontal: 24 },
  fetching: { flexDirection: "row", alignItems: "center", gap: 12 },
  dot: { width: 18, height: 18, borderRadius: 9 },
  bar: { height: 10, borderRadius: 5 },
});
