/*
 * Lays chips out in a wrapping row that is one radio group, and selects the chip whose value
 * equals `value`. The caller keeps the choice: a press only hands the value to `onChange`, and the
 * selection moves once `value` changes.
 */
import { StyleSheet, View } from "react-native";
import { useMetrics } from "../../spec/useMetrics";
import { Chip, type ChipProps } from "../buttons/Chip";

export type ChoiceChipsProps<Value extends string | number> = {
  /**
   * The values are also React's keys, so no two items may share one.
   */
  items: readonly { value: Value; label: string }[];
  /**
   * Left out, it selects no chip.
   */
  value?: Value;
  onChange: (value: Value) => void;
  /** For screen readers; never shown. */
  label?: string;
  size?: ChipProps["size"];
};

/** A single choice among a few short ones. */
export function ChoiceChips<Value extends string | number>(props: ChoiceChipsProps<Value>) {
  const { items, value, onChange, label, size } = props;
  const { gap } = useMetrics();
  return (
    <View role="radiogroup" aria-label={label} style={[styles.row, { gap }]}>
      {items.map((item) => (
        <Chip
          key={item.value}
          label={item.label}
          size={size}
          selected={item.value === value}
          onPress={() => onChange(item.value)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", flexWrap: "wrap" } });
