import { StyleSheet, Text } from "react-native";
import type { SessionItem } from "@/data/feed/sessionItems";
import { boxStyle, Pressable, rippleOf, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { FoldedStatus } from "./FoldedStatus";

export type MoreRowProps = {
  /** The further rows are shown. */
  more: boolean;
  toggle: () => void;
  hidden: readonly SessionItem[];
};

/** Unfolds what a folder holds beyond its first sessions. */
export function MoreRow({ more, toggle, hidden }: MoreRowProps) {
  const theme = useTheme();
  const { t } = useT();
  const look = useShellSpec().more;
  return (
    <Pressable
      role="button"
      onPress={toggle}
      ripple={rippleOf(theme, undefined, "strong")}
      style={[
        styles.row,
        { minHeight: look.h, gap: look.gap },
        boxStyle({ padding: look.padding }, theme),
      ]}
    >
      <Text style={{ fontSize: look.size, color: theme.color.textTertiary }}>
        {more ? t("Show less") : t("Show more")}
      </Text>
      {more ? null : <FoldedStatus items={hidden} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center" } });
