/*
 * Shows the input controls working on local state: a typed query, a picked segment or a flipped
 * switch goes into useState and comes back as the control's value on the next render. The note on
 * top reports which glass treatment the current skin gets. The two chips have no state to change,
 * so they take the shared no-op handler.
 */
import { useState } from "react";
import { StyleSheet, Text } from "react-native";
import { Plus } from "../../icons/glyphs";
import { Icon } from "../../icons/Icon";
import { Chip } from "../../kit/buttons/Chip";
import { SearchField } from "../../kit/fields/SearchField";
import { SegmentedControl } from "../../kit/fields/SegmentedControl";
import { Switch } from "../../kit/fields/Switch";
import { liquidGlassAvailable } from "../../theme/glass";
import { useTheme } from "../../theme/useTheme";
import { nothing, Padded, RowWrap } from "./sampleLayout";

/**
 * The const assertion keeps the values as the literals "all" and "unread" rather than string, so
 * they match the union held in the filter state.
 */
const FILTERS = [
  { value: "all", label: "All" },
  { value: "unread", label: "Unread" },
] as const;

export function Controls() {
  const { skin, color } = useTheme();
  const [query, setQuery] = useState("");
  const [filter, setFilter] = useState<"all" | "unread">("all");
  // One switch starts on and the other off, so both looks are visible before a tap.
  const [first, setFirst] = useState(true);
  const [second, setSecond] = useState(false);
  // Computed under either skin, but the note prints it just for "ios"; otherwise the note says
  // that the Android skin does not use glass.
  const glass = liquidGlassAvailable() ? "系统玻璃（iOS 26+）" : "半透明底色兜底（系统不支持）";
  return (
    <Padded gap={14}>
      <Text style={[styles.note, { color: color.textTertiary }]}>
        {`Liquid Glass：${skin === "ios" ? glass : "Android 皮肤不用"}`}
      </Text>
      <SearchField
        value={query}
        onChangeText={setQuery}
        placeholder="Search"
        icon={<Icon name="search" size={18} color={color.textSecondary} />}
      />
      <SegmentedControl items={FILTERS} value={filter} onChange={setFilter} label="Filter" />
      <RowWrap>
        <Switch value={first} onValueChange={setFirst} label="First" />
        <Switch value={second} onValueChange={setSecond} label="Second" />
        <Chip label="main" onPress={nothing} />
        <Chip
          icon={<Plus size={16} color={color.textSecondary} />}
          accessibilityLabel="Add"
          onPress={nothing}
        />
      </RowWrap>
    </Padded>
  );
}

const styles = StyleSheet.create({ note: { fontSize: 12 } });
