import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Icon, type IconName, Pressable, rippleOf, useTheme, wrappedText } from "@/design";
import { pressedBg } from "../parts/pressedBg";
import { useGutter } from "../parts/useGutter";

/** Small pieces of which the tabs of the session panel are made. */

type Texts = { children: ReactNode };

/** The space at either side of a tab. */
export const usePanelGutter = (): number => useGutter() ?? 16;

export function PanelHeading({ children }: Texts) {
  const { type } = useTheme();
  const paddingHorizontal = usePanelGutter();
  return (
    <Text
      role="heading"
      aria-level={2}
      style={[type.groupLabel, styles.heading, { paddingHorizontal }]}
    >
      {children}
    </Text>
  );
}

export function PanelTitle({ children }: Texts) {
  const { color } = useTheme();
  return (
    <Text role="heading" style={[styles.title, { color: color.textHeading }]}>
      {children}
    </Text>
  );
}

export function PanelNote({ children }: Texts) {
  const { type } = useTheme();
  return <Text style={[type.footnote, wrappedText]}>{children}</Text>;
}

/** For a tab that has nothing to show. */
export function PanelEmpty({ children }: Texts) {
  const { type } = useTheme();
  return <Text style={[type.stateBody, styles.empty]}>{children}</Text>;
}

type TextButtonProps = {
  label: string;
  icon?: IconName;
  onPress: () => void;
  tone?: "danger";
};

export function PanelTextButton({ label, icon, onPress, tone }: TextButtonProps) {
  const theme = useTheme();
  const color = tone ? theme.color.dangerText : theme.color.accentText;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [styles.textButton, pressedBg(theme, pressed)]}
    >
      {icon ? <Icon name={icon} size={18} color={color} /> : null}
      <Text style={[styles.buttonLabel, { color }]}>{label}</Text>
    </Pressable>
  );
}

type ItemProps = {
  leading?: ReactNode;
  title: ReactNode;
  sub?: string;
  trailing?: ReactNode;
  onPress?: () => void;
  /** What a screen reader says in place of the texts. */
  label?: string;
};

/** A row with a line beneath. */
export function PanelItem({ leading, title, sub, trailing, onPress, label }: ItemProps) {
  const theme = useTheme();
  const { type, color } = theme;
  const row = [
    styles.item,
    { paddingHorizontal: usePanelGutter(), borderBottomColor: color.separator },
  ];
  const content = (
    <>
      {leading}
      <View style={styles.texts}>
        {typeof title === "string" ? (
          <Text numberOfLines={1} style={type.rowTitle}>
            {title}
          </Text>
        ) : (
          title
        )}
        {sub ? (
          <Text numberOfLines={1} style={type.rowSub}>
            {sub}
          </Text>
        ) : null}
      </View>
      {trailing}
    </>
  );
  if (!onPress) return <View style={row}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [...row, pressedBg(theme, pressed)]}
    >
      {content}
    </Pressable>
  );
}

type LogProps = Texts & {
  /** Of several that stand as one, only the first begins it, and the last ends it. */
  begins?: boolean;
  ends?: boolean;
};

/** Holds a file's text or the steps of a run. */
export function LogBlock({ children, begins = true, ends = true }: LogProps) {
  const { color } = useTheme();
  return (
    <View
      style={[
        styles.log,
        begins && styles.logBegin,
        ends && styles.logEnd,
        { backgroundColor: color.inset },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { paddingTop: 12, paddingBottom: 8 },
  title: { fontSize: 22, lineHeight: 28 },
  empty: { textAlign: "center", padding: 32 },
  textButton: {
    flexDirection: "row",
    alignItems: "center",
    alignSelf: "flex-start",
    gap: 8,
    flexShrink: 1,
    minHeight: 48,
    paddingHorizontal: 12,
    marginHorizontal: -12,
    borderRadius: 24,
  },
  buttonLabel: { flexShrink: 1, fontSize: 14, fontWeight: "500" },
  item: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 56,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  log: { paddingHorizontal: 12 },
  logBegin: { borderTopLeftRadius: 8, borderTopRightRadius: 8, paddingTop: 12 },
  logEnd: { borderBottomLeftRadius: 8, borderBottomRightRadius: 8, paddingBottom: 12 },
});
