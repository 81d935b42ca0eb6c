import { useRef, useState } from "react";
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from "react-native";
import {
  boxStyle,
  Check,
  Overlay,
  Pressable,
  pick,
  rippleOf,
  SelectRow,
  textStyle,
  useMeasureInWindow,
  useSpec,
  useTheme,
} from "@/design";
import { selectMenuPlace } from "./selectMenuPlace";

type Option<Value> = { value: Value; label: string };

type SelectMenuProps<Value> = {
  label: string;
  value?: Value;
  options: readonly Option<Value>[];
  /** Isn't called for the option that is chosen already. */
  onChange: (value: Value) => void;
  disabled?: boolean;
  /** Shown while no option has the value. */
  empty?: string;
};

/** A row that opens a menu with its options. */
export function SelectMenu<Value extends string | number>(props: SelectMenuProps<Value>) {
  const { label, value, options, onChange, disabled, empty = "—" } = props;
  const row = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  const [anchor, setAnchor] = useState<{ top: number; bottom: number }>();
  const close = () => setAnchor(undefined);
  const open = () => {
    if (disabled || options.length === 0) return;
    measureInWindow(row.current, (_x, top, _width, height) =>
      setAnchor({ top, bottom: top + height }),
    );
  };
  const choose = (next: Value) => {
    close();
    if (next !== value) onChange(next);
  };
  return (
    <View ref={row} aria-disabled={disabled} style={disabled && styles.faded}>
      <SelectRow
        label={label}
        value={options.find((option) => option.value === value)?.label ?? empty}
        onPress={open}
      />
      <Overlay visible={!!anchor} onClose={close} backdrop={{ closes: true, label }}>
        {anchor ? <Menu {...{ label, value, options, anchor }} onChoose={choose} /> : null}
      </Overlay>
    </View>
  );
}

type MenuProps<Value> = Pick<SelectMenuProps<Value>, "label" | "value" | "options"> & {
  anchor: { top: number; bottom: number };
  onChoose: (value: Value) => void;
};

function Menu<Value extends string | number>({ anchor, options, ...props }: MenuProps<Value>) {
  const { label, value, onChoose } = props;
  const theme = useTheme();
  const { root, parts } = pick(useSpec("select-row"), "open");
  const window = useWindowDimensions();
  const { padding } = root;
  const height =
    options.length * (parts.option?.h ?? 44) + (typeof padding === "number" ? 2 * padding : 16);
  const place = selectMenuPlace(anchor, { width: root.w ?? 260, height }, window);
  return (
    <View
      role="menu"
      aria-label={label}
      style={[
        styles.menu,
        { backgroundColor: theme.color.raised },
        boxStyle(root, theme, { padding: false }),
        place,
      ]}
    >
      <ScrollView
        bounces={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={boxStyle({ padding }, theme)}
      >
        {options.map((option) => (
          <MenuOption
            key={String(option.value)}
            label={option.label}
            selected={option.value === value}
            onPress={() => onChoose(option.value)}
          />
        ))}
      </ScrollView>
    </View>
  );
}

type MenuOptionProps = { label: string; selected: boolean; onPress: () => void };

function MenuOption({ label, selected, onPress }: MenuOptionProps) {
  const theme = useTheme();
  const { option, check } = pick(useSpec("select-row"), "open").parts;
  const android = theme.skin === "android";
  const { background, ...box } = option ?? {};
  return (
    <Pressable
      role="menuitem"
      aria-label={label}
      aria-selected={selected}
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [
        styles.option,
        boxStyle(box, theme),
        { minHeight: option?.h ?? 44 },
        selected && android && { backgroundColor: theme.resolve(background) },
        pressed && !android && { backgroundColor: theme.color.fillSubtle },
      ]}
    >
      {check?.icon?.size ? (
        <View style={{ width: check.icon.size }}>
          {selected ? (
            <Check
              size={check.icon.size}
              color={theme.resolve(check.icon.color) ?? theme.color.textPrimary}
            />
          ) : null}
        </View>
      ) : null}
      <Text numberOfLines={1} style={[styles.label, textStyle(option?.text, theme)]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  faded: { opacity: 0.45 },
  menu: { position: "absolute", overflow: "hidden" },
  option: { flexDirection: "row", alignItems: "center" },
  label: { flexShrink: 1 },
});
