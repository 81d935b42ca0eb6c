import { StyleSheet, Text, View } from "react-native";
import { Icon, IconBadge, type IconName, LARGE_LETTERS, pick, useSpec, useTheme } from "@/design";

/** The picture of a person, as the drawer's foot shows it. */
export function InitialsAvatar({ text, size = 64 }: { text: string; size?: number }) {
  const { color } = useTheme();
  return (
    <View
      style={[
        styles.centred,
        styles.avatar,
        { width: size, height: size, borderRadius: size / 2, backgroundColor: color.fillHover },
      ]}
    >
      <Text
        aria-hidden
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[styles.initials, { fontSize: Math.round(size * 0.34), color: color.textHeading }]}
      >
        {text}
      </Text>
    </View>
  );
}

type IconTileProps = { name: IconName; size?: number; tone?: "accent" };

/** The picture of a thing. */
export function IconTile({ name, size = 60, tone }: IconTileProps) {
  const { color } = useTheme();
  const corner = pick(useSpec("list-group"), "card").parts.rows?.radius;
  const radius = typeof corner === "number" ? Math.min(corner, 18) : 18;
  const iconSize = Math.round(size / 2);
  if (tone) {
    const badge = { icon: name, tone, size, radius, iconSize } as const;
    return (
      <View style={styles.tile}>
        <IconBadge {...badge} shape="tile" />
      </View>
    );
  }
  return (
    <View
      style={[
        styles.centred,
        styles.tile,
        { width: size, height: size, borderRadius: radius, backgroundColor: color.surface },
      ]}
    >
      <Icon name={name} size={iconSize} color={color.textPrimary} />
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: "center", justifyContent: "center" },
  avatar: { marginBottom: 6 },
  initials: { fontWeight: "600", letterSpacing: -0.3 },
  tile: { marginBottom: 4 },
});
