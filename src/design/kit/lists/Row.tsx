import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Chevron } from "../../icons/glyphs";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import type { SpecText } from "../../spec/specBox";
import type { ComponentSpec } from "../../spec/specNames";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useLargeLetters } from "../../theme/largeLetters";
import type { Theme } from "../../theme/theme";
import { useTheme } from "../../theme/useTheme";
import { innerRing } from "../buttons/innerRing";
import { Pressable } from "../buttons/Pressable";
import { ariaChecked, type CheckboxProps } from "../fields/Checkbox";
import { Command } from "../page/Command";
import { SplitLine } from "../page/SplitLine";
import { wrappedText } from "../wrappedText";

export type RowProps = {
  icon?: ReactNode;
  /** Width of the icon's column, where icons of several rows differ in size. */
  iconSlot?: number;
  title: string;
  titleIsCommand?: boolean;
  tone?: "danger" | "accent" | "warning";
  /** The same as the tone "danger". */
  danger?: boolean;
  strong?: boolean;
  /** Gives title and value a second line, where neither may be cut. */
  wraps?: boolean;
  sub?: string;
  subMono?: boolean;
  subTone?: "warning" | "danger";
  subLines?: number;
  /** Beneath title and sub line. */
  below?: ReactNode;
  value?: string;
  /** Shown where there is no value. */
  detail?: string;
  monoValue?: boolean;
  trailing?: ReactNode;
  /** By default shown when the row can be pressed and has no `trailing`. */
  chevron?: boolean;
  onPress?: () => void;
  /** Set for a row that is a checkbox as a whole; its `icon` is a `CheckMark`. */
  checked?: CheckboxProps["state"];
  disabled?: boolean;
  variant?: "card" | "plain";
};

/** One row of a group: icon and title at the start, value or control at the end. */
export function Row({ title, icon, value, trailing, onPress, disabled, ...props }: RowProps) {
  const theme = useTheme();
  const { color, resolve, fonts } = theme;
  const spec = useSpec("list-row");
  const { root, parts } = pick(spec, props.variant === "plain" ? "plain" : "default");
  const valueText = pick(spec, "value", null).parts.value?.text ?? parts.value?.text;
  const arrow = (pick(spec).parts.chevron ?? parts.chevron)?.icon;
  const tone = props.danger ? "danger" : props.tone;
  const large = useLargeLetters();
  const lines = props.wraps || large ? 2 : 1;
  const shown = value ?? props.detail;
  const isCheckbox = props.checked !== undefined;
  // The sub line may say why the row can't be used, so it stays readable.
  const faded = disabled && styles.faded;

  const content = (
    <>
      {icon ? (
        <View
          style={[
            styles.icon,
            { width: Math.max(props.iconSlot ?? 0, parts.icon?.w ?? 22) },
            faded,
          ]}
        >
          {icon}
        </View>
      ) : null}
      <SplitLine
        start={
          <>
            <Text
              numberOfLines={lines}
              style={[
                textStyle(parts.title?.text, theme),
                tone && { color: color[`${tone}Text`] },
                props.strong && styles.strong,
                faded,
              ]}
            >
              {props.titleIsCommand ? <Command>{title}</Command> : title}
            </Text>
            {props.sub ? (
              <Text
                numberOfLines={props.subLines}
                ellipsizeMode={cutOf(props.subMono, props.subLines)}
                style={[
                  props.subLines !== 1 && wrappedText,
                  subStyle(theme, spec, parts.sub?.text, props),
                ]}
              >
                {props.sub}
              </Text>
            ) : null}
            {props.below}
          </>
        }
      >
        {shown ? (
          <Text
            numberOfLines={lines}
            ellipsizeMode={cutOf(props.monoValue, lines)}
            style={[
              !large && styles.value,
              textStyle(valueText, theme),
              props.monoValue && { fontFamily: fonts.mono, fontVariant: ["tabular-nums"] },
              faded,
            ]}
          >
            {shown}
          </Text>
        ) : null}
        {trailing}
      </SplitLine>
      {(props.chevron ?? (onPress && !trailing && !isCheckbox)) ? (
        <View style={faded}>
          <Chevron size={arrow?.size} color={resolve(arrow?.color)} />
        </View>
      ) : null}
    </>
  );

  const box = [
    styles.row,
    innerRing,
    boxStyle({ padding: root.padding }, theme),
    { minHeight: root.h, gap: typeof root.gap === "number" ? root.gap : 12 },
  ];
  if (!onPress) {
    return (
      <View aria-disabled={disabled} style={box}>
        {content}
      </View>
    );
  }
  const pressedColor = resolve(pick(spec, "pressed", null).root.background) ?? color.fillSubtle;
  return (
    <Pressable
      role={isCheckbox ? "checkbox" : "button"}
      // Android's reader would say "mixed" in place of what an unlabelled row holds, also later on.
      aria-label={isCheckbox ? [title, props.sub, shown].filter(Boolean).join(", ") : undefined}
      aria-checked={props.checked && ariaChecked(props.checked)}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        ...box,
        props.checked === "on" && { backgroundColor: color.fillSubtle },
        pressed && { backgroundColor: pressedColor },
      ]}
    >
      {content}
    </Pressable>
  );
}

/** Paths, ids and addresses are told by their end as well. Browsers can't cut in the middle. */
const cutOf = (mono?: boolean, lines?: number) => (mono && lines === 1 ? "middle" : "tail");

function subStyle(
  theme: Theme,
  spec: ComponentSpec<"list-row">,
  own: SpecText | undefined,
  { subMono, subTone }: Pick<RowProps, "subMono" | "subTone">,
) {
  const mono = pick(spec, "sub-mono").parts.monoSub?.text;
  return [
    textStyle(pick(spec, "subtitle", null).parts.sub?.text ?? own, theme),
    subMono && {
      fontFamily: theme.fonts.mono,
      fontSize: mono?.size ?? 11.5,
      letterSpacing: mono?.letterSpacing ?? -0.115,
    },
    subTone && { color: theme.color[`${subTone}Text`] },
  ];
}

/** A glyph in the size and colour of a row's icon. */
export function RowIcon({ name }: { name: IconName }) {
  const { resolve } = useTheme();
  const icon = pick(useSpec("list-row")).parts.icon?.icon;
  return <Icon name={name} size={icon?.size} color={resolve(icon?.color)} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  icon: { alignItems: "center" },
  strong: { fontWeight: "600" },
  value: { maxWidth: "45%", flexShrink: 0, textAlign: "right" },
  faded: { opacity: 0.45 },
});
