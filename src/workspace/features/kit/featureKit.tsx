/*
 * Holds the building blocks that feature pages share: containers, texts, buttons and the view that
 * stands in for a load. Colours and page margins are read from hooks at each render, while fixed
 * sizes stand in the style sheet at the end. `Para` and a plain `Note` bring their own side
 * margins; cards, file text and buttons bring none and rely on a container such as `Stack`.
 */
import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import {
  Button,
  type ButtonProps,
  GIVES_WAY,
  Icon,
  type IconName,
  SplitLine,
  StateView,
  useLargeLetters,
  useMetrics,
  useTheme,
  wrappedText,
} from "@/design";

type StackProps = { children?: ReactNode; top?: number };

/** What stands on a page beside its groups of rows. */
export function Stack({ children, top = 16 }: StackProps) {
  const { pageX } = useMetrics();
  return (
    <View style={[styles.stack, { paddingHorizontal: pageX, paddingTop: top }]}>{children}</View>
  );
}

type InfoCardProps = {
  icon?: IconName;
  iconSize?: number;
  title: string;
  body?: string;
  /** Icon, title and body side by side. */
  line?: boolean;
  /**
   * Stands below the text in both layouts.
   */
  children?: ReactNode;
};

export function InfoCard({ icon, iconSize = 22, title, body, line, children }: InfoCardProps) {
  const { color, skin } = useTheme();
  // Follows the theme's skin, not the platform the app runs on.
  const isIos = skin === "ios";
  // Large letters lift the limit of one line, which would cut off more of the text the larger it
  // is. The hook stands first in the condition so that it runs at every render, whatever `line`
  // is; behind `line &&` it would break React's rule on the order of hooks.
  const lines = !useLargeLetters() && line ? 1 : undefined;
  const mark = icon ? <Icon name={icon} size={iconSize} color={color.textSecondary} /> : null;
  const heading = (
    <Text
      numberOfLines={lines}
      style={[styles.title, { color: color.textHeading, fontWeight: isIos ? "600" : "500" }]}
    >
      {title}
    </Text>
  );
  // An empty body counts as none, so that no blank text adds another gap to the card.
  const text = body ? (
    <Text
      numberOfLines={lines}
      style={[styles.body, line ? GIVES_WAY : wrappedText, { color: color.textSecondary }]}
    >
      {body}
    </Text>
  ) : null;
  // Without `line`, the fragment makes icon, title and body direct children of the card, whose gap
  // of 12 parts them. With it, they share a row that has a gap of its own.
  return (
    <View
      style={[
        styles.card,
        {
          backgroundColor: color.surface,
          borderColor: color.border,
          borderRadius: isIos ? 18 : 16,
        },
      ]}
    >
      {line ? (
        <View style={styles.line}>
          {mark}
          <SplitLine near start={heading}>
            {text}
          </SplitLine>
        </View>
      ) : (
        <>
          {mark}
          {heading}
          {text}
        </>
      )}
      {children}
    </View>
  );
}

/** Text as it stands in a file. */
export function MonoBlock({ children }: { children: string }) {
  const { color, fonts } = useTheme();
  return (
    <View style={[styles.mono, { backgroundColor: color.fillSubtle }]}>
      <Text
        selectable
        style={[styles.monoText, { color: color.textSecondary, fontFamily: fonts.mono }]}
      >
        {children}
      </Text>
    </View>
  );
}

/** A paragraph that lines up with the texts of rows. */
export function Para({ children }: { children: ReactNode }) {
  const { color } = useTheme();
  const { pageX, rowX } = useMetrics();
  return (
    <Text
      style={[
        styles.body,
        wrappedText,
        styles.below,
        { color: color.textPrimary, marginHorizontal: pageX + rowX },
      ]}
    >
      {children}
    </Text>
  );
}

type NoteProps = {
  children: ReactNode;
  /**
   * Picks the colour by name, as danger reads `dangerText`; a further tone needs a theme colour
   * named the same way.
   */
  tone?: "danger" | "warning";
  /** Within a stack or a card, which have their own margins. */
  inline?: boolean;
};

export function Note({ children, tone, inline }: NoteProps) {
  const { color } = useTheme();
  const { pageX, rowX } = useMetrics();
  // Without `inline` the note gets 8 above it and the page's and row's insets at its sides. Inside
  // a container these would come on top of the padding there.
  return (
    <Text
      style={[
        styles.note,
        { color: tone ? color[`${tone}Text`] : color.textSecondary },
        !inline && [styles.below, { marginHorizontal: pageX + rowX }],
      ]}
    >
      {children}
    </Text>
  );
}

type ActionButtonProps = Pick<ButtonProps, "title" | "onPress" | "variant" | "disabled">;

export function ActionButton({ variant = "secondary", ...props }: ActionButtonProps) {
  // Keeps the button at least as high as the metrics ask for. `style` isn't among the props, so
  // callers can't override it.
  const { hit } = useMetrics();
  return <Button {...props} variant={variant} style={{ minHeight: hit }} />;
}

/** Buttons side by side, as many to a line as fit. */
export function Actions({ children }: { children: ReactNode }) {
  return <View style={styles.actions}>{children}</View>;
}

type LoadViewProps = { error: string | null; reload: () => void };

/** Stands in for what a load hasn't brought yet. */
export function LoadView({ error, reload }: LoadViewProps) {
  // An empty error text counts as none and shows loading. The caller has to leave this view out
  // once its data is there.
  return error ? (
    <StateView state="error" icon error={error} onRetry={reload} />
  ) : (
    <StateView state="loading" />
  );
}

/**
 * Created once, when the module loads, so values that come from hooks can't stand here.
 */
const styles = StyleSheet.create({
  stack: { gap: 16 },
  card: { borderWidth: 1, padding: 16, gap: 12 },
  line: { flexDirection: "row", alignItems: "center", gap: 12 },
  title: { fontSize: 16, lineHeight: 22, flexShrink: 1 },
  body: { fontSize: 14, lineHeight: 20 },
  mono: { padding: 14, borderRadius: 12 },
  monoText: { fontSize: 12, lineHeight: 18 },
  note: { fontSize: 12, lineHeight: 17, ...wrappedText },
  below: { marginTop: 8 },
  actions: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", gap: 8 },
});
