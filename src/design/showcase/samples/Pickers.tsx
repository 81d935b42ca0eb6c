/*
 * Shows a default and a project picker card whose rows can be selected. Both cards read one piece
 * of state, so there is a single choice across them: tapping "Auto" clears the mark on
 * "storefront".
 */
import { useState } from "react";
import { View } from "react-native";
import { PickerCard, PickerLabel } from "../../kit/lists/PickerCard";
import { PickerRow } from "../../kit/lists/PickerRow";
import { nothing } from "./sampleLayout";

export function Pickers() {
  const [chosen, setChosen] = useState("storefront");
  // Builds the props for a selectable row. The title doubles as its identity, so two rows with the
  // same title would be marked together. At the start "storefront" matches and "gpt-5" does not.
  const row = (title: string, sub: string) => ({
    title,
    sub,
    selected: title === chosen,
    onPress: () => setChosen(title),
  });
  return (
    <View style={{ padding: 16, gap: 14, alignItems: "flex-start" }}>
      <PickerCard>
        <PickerRow {...row("Auto", "Pick the best model")} />
        <PickerRow {...row("gpt-5", "openai/gpt-5")} />
      </PickerCard>
      <PickerCard variant="project">
        <PickerLabel>Recent</PickerLabel>
        <PickerRow icon="folder" {...row("storefront", "github.com/mara/storefront")} />
        <PickerRow icon="folder" {...row("docs-site", "github.com/mara/docs-site")} />
        <PickerRow icon="plus" iconTone="accent" title="New project" chevron onPress={nothing} />
      </PickerCard>
    </View>
  );
}
