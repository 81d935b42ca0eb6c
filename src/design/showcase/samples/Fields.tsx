/*
 * Shows form rows inside grouped cards, with the name and the instructions held in local state so
 * that both inputs can be edited. The select row is fixed at "Plus" and its press does nothing.
 */
import { useState } from "react";
import { View } from "react-native";
import { FieldRow } from "../../kit/fields/FieldRow";
import { TextArea } from "../../kit/fields/TextArea";
import { Group } from "../../kit/lists/Group";
import { SelectRow } from "../../kit/lists/SelectRow";
import { nothing } from "./sampleLayout";

export function Fields() {
  const [name, setName] = useState("Mara");
  // Starts empty so that the placeholder shows, while the name starts filled; together they cover
  // both looks of an input.
  const [instructions, setInstructions] = useState("");
  return (
    <View style={{ paddingBottom: 16 }}>
      <Group label="Profile">
        <FieldRow label="Name" placeholder="Your name" value={name} onChangeText={setName} />
        <SelectRow label="Default source" value="Plus" onPress={nothing} />
      </Group>
      <Group label="Instructions">
        <TextArea
          placeholder="Anything the agent should know about you"
          value={instructions}
          onChangeText={setInstructions}
        />
      </Group>
    </View>
  );
}
