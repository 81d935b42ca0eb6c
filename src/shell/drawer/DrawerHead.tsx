import { useEffect, useRef } from "react";
import { StyleSheet, Text, View } from "react-native";
import { BRAND } from "@/config/brand";
import { focusReader, Icon, LARGE_LETTERS, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** The product's icon and name. A screen reader starts here when the menu opens. */
export function DrawerHead() {
  const { color } = useTheme();
  const { zhEn } = useT();
  const { padding, gap, logo, brandSize, brandLs } = useShellSpec().drHead;
  const [paddingTop, paddingRight, paddingBottom, paddingLeft] = padding;
  const head = useRef<View>(null);
  useEffect(() => focusReader(head.current), []);
  return (
    <View
      ref={head}
      accessible
      tabIndex={-1}
      role="heading"
      aria-level={1}
      aria-label={zhEn(BRAND.productName)}
      style={[styles.head, { paddingTop, paddingRight, paddingBottom, paddingLeft, gap }]}
    >
      <Icon name="app-icon" size={logo} />
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[
          styles.name,
          { fontSize: brandSize, letterSpacing: brandLs, color: color.textHeading },
        ]}
      >
        {BRAND.name} <Text style={styles.wordmark}>{BRAND.wordmark}</Text>
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center" },
  name: { flexShrink: 1, fontWeight: "700" },
  wordmark: { fontWeight: "500" },
});
