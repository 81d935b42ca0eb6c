import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Checkbox,
  type CheckboxProps,
  Icon,
  innerRing,
  Mono,
  Pressable,
  pick,
  rippleOf,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";

type ProjectHeadProps = {
  project: string;
  count: number;
  state: CheckboxProps["state"];
  unfolded: boolean;
  onFold: () => void;
  onToggle: () => void;
};

/** Selects all sessions of a project, and folds them away. */
export function ProjectHead({ project, count, state, ...props }: ProjectHeadProps) {
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("list-row"));
  const gap = typeof root.gap === "number" ? root.gap : 12;
  return (
    <View style={[styles.row, styles.head, boxStyle({ padding: root.padding }, theme)]}>
      <Checkbox
        state={state}
        label={`${t("Select project")} ${project}`}
        onPress={props.onToggle}
      />
      <Pressable
        role="button"
        aria-expanded={props.unfolded}
        onPress={props.onFold}
        ripple={rippleOf(theme)}
        style={[styles.row, styles.fold, innerRing, { gap }]}
      >
        <View style={[styles.arrow, { width: parts.icon?.w ?? 22 }]}>
          <Icon
            name={props.unfolded ? "down" : "chevron"}
            size={16}
            color={theme.color.textTertiary}
          />
        </View>
        <Text
          numberOfLines={1}
          style={[styles.name, textStyle(parts.title?.text, theme), styles.strong]}
        >
          {project}
        </Text>
        <Mono>{count}</Mono>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  // As the rows below have it between their two marks.
  head: { gap: 12 },
  arrow: { alignItems: "center" },
  fold: { flex: 1, minHeight: 32 },
  name: { flex: 1 },
  strong: { fontWeight: "600" },
});
