import type { ReactNode } from "react";
import { StyleSheet, Text, type TextStyle, View } from "react-native";
import { useTheme } from "@/design";

const PLAIN = { gap: 6, top: 14, bottom: 4, titleTop: 4, fontSize: 19 };

const LOOKS = {
  plain: PLAIN,
  account: { ...PLAIN, gap: 4, top: 10 },
  plus: { gap: 2, top: 4, bottom: 0, titleTop: 0, fontSize: 18 },
  models: { ...PLAIN, top: 8 },
  vm: { ...PLAIN, bottom: 6, fontSize: 20, letterSpacing: -0.2 },
} satisfies Record<string, typeof PLAIN & TextStyle>;

type PageHeroProps = {
  media?: ReactNode;
  title?: string;
  /** A text, or a view to draw as it is. */
  sub?: ReactNode;
  children?: ReactNode;
  variant?: keyof typeof LOOKS;
};

/** Whom or what a page is about, at its top. */
export function PageHero({ media, title, sub, children, variant = "plain" }: PageHeroProps) {
  const { color, type } = useTheme();
  const { gap, top, bottom, titleTop, ...titleText } = LOOKS[variant];
  return (
    <View style={[styles.hero, { gap, paddingTop: top, paddingBottom: bottom }]}>
      {variant === "plus" ? <View style={styles.plusMedia}>{media}</View> : media}
      {title ? (
        <Text
          numberOfLines={2}
          style={[
            type.navTitle,
            styles.title,
            titleText,
            { marginTop: titleTop, color: color.textHeading },
          ]}
        >
          {title}
        </Text>
      ) : null}
      {typeof sub === "string" ? (
        <Text style={[type.caption, styles.sub, { color: color.textTertiary }]}>{sub}</Text>
      ) : (
        sub
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  hero: { alignItems: "center", paddingHorizontal: 24 },
  plusMedia: { marginBottom: 4 },
  // A long address has no place where it would break by itself.
  title: { maxWidth: "100%", fontWeight: "600", textAlign: "center" },
  sub: { maxWidth: "100%", textAlign: "center" },
});
