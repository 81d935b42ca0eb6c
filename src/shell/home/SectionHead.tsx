/*
 * Lays out the head of a section: a title, whatever the caller puts after it, and a link pushed to
 * the far end. `SectionHead` is built from the two other components, which are exported for use on
 * their own: `SectionTitle` sets the heading's role and level, `HeadPress` a minimum touch height
 * and the feedback to a press.
 */
import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from "react-native";
import {
  Pressable,
  type PressableProps,
  pick,
  rippleOf,
  useShellSpec,
  useSpec,
  useTheme,
} from "@/design";

export type SectionHeadProps = {
  title?: string;
  /** The link at the end; it shows only with both its text and its callback. */
  link?: string;
  onLink?: () => void;
  /** After the title. */
  children?: ReactNode;
};

export function SectionHead({ title, link, onLink, children }: SectionHeadProps) {
  const theme = useTheme();
  const { hit } = theme.metrics;
  const { home } = useShellSpec();
  const { root } = pick(useSpec("home-card"), "section");
  // The spec's gap may be something other than a number; 8 is used then.
  const gap = typeof root.gap === "number" ? root.gap : 8;
  // With a title the link is labelled by both, as in "More, Projects", which tells the links of
  // several sections apart. Without one it has no label beyond its own text.
  return (
    <View style={[styles.row, { minHeight: home.headMin, gap }]}>
      {title ? <SectionTitle>{title}</SectionTitle> : null}
      {children}
      {link && onLink ? (
        <HeadPress
          role="link"
          aria-label={title && `${link}, ${title}`}
          onPress={onLink}
          style={[
            styles.link,
            { minHeight: root.h ?? hit, minWidth: hit, paddingLeft: home.linkPadLeft },
          ]}
        >
          <Text
            style={{
              fontSize: home.linkSize,
              fontWeight: home.linkWeight,
              color: theme.color.accentText,
            }}
          >
            {link}
          </Text>
        </HeadPress>
      ) : null}
    </View>
  );
}

type HeadPressProps = Pick<PressableProps, "role" | "aria-label" | "onPress" | "children"> & {
  style?: StyleProp<ViewStyle>;
};

/** Something in a head that can be pressed. */
export function HeadPress({ style, ...props }: HeadPressProps) {
  const theme = useTheme();
  // `style` comes after the minimum height, so a caller can replace that, as `SectionHead` does
  // with `root.h`. The dimming comes last and applies only in the iOS skin.
  return (
    <Pressable
      {...props}
      ripple={rippleOf(theme, undefined, "strong")}
      style={({ pressed }) => [
        { minHeight: theme.metrics.hit },
        style,
        pressed && theme.skin === "ios" && styles.pressed,
      ]}
    />
  );
}

type TitleProps = {
  /** The page's own title, for those who go from heading to heading. */
  main?: boolean;
  children: string;
};

/**
 * `SectionHead` doesn't pass `main`, so its titles are at level 2.
 */
export function SectionTitle({ main, children }: TitleProps) {
  const { color } = useTheme();
  const { titleSize, titleLs } = useShellSpec().home;
  const look = { fontSize: titleSize, letterSpacing: titleLs, color: color.textHeading };
  return (
    <Text role="heading" aria-level={main ? 1 : 2} numberOfLines={1} style={[styles.title, look]}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  // Large letters don't leave room for all of it on one line.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center" },
  title: { fontWeight: "600" },
  link: { marginLeft: "auto", alignItems: "flex-end", justifyContent: "center" },
  pressed: { opacity: 0.6 },
});
