/*
 * Draws the two buttons, pin and archive, that lie beneath a swiped row at its right edge. The
 * parent supplies both callbacks and the pin label, since that wording depends on the session; the
 * archive label is translated here. Each button takes its width from the shell spec, and
 * SwipeSessionRow slides open by twice that width, so a third button would need a change there
 * too.
 */
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Pressable, rippleOf, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

type SwipeActionsProps = { pinLabel: string; onPin: () => void; onArchive: () => void };

/** What lies beneath a row and shows when it slides aside. */
export function SwipeActions({ pinLabel, onPin, onArchive }: SwipeActionsProps) {
  const { t } = useT();
  const { color } = useTheme();
  return (
    <View style={styles.row}>
      <Action
        icon="pin"
        label={pinLabel}
        onPress={onPin}
        ground={color.accent}
        tint={color.onAccent}
      />
      <Action
        icon="archive"
        label={t("Archive")}
        onPress={onArchive}
        ground={color.textTertiary}
        tint={color.canvas}
      />
    </View>
  );
}

type ActionProps = {
  icon: IconName;
  label: string;
  onPress: () => void;
  ground: string;
  tint: string;
};

function Action({ icon, label, onPress, ground, tint }: ActionProps) {
  const theme = useTheme();
  const { swipeAct, swipeIcon } = useShellSpec();
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      ripple={rippleOf(theme, tint, "strong")}
      style={[styles.action, { width: swipeAct, backgroundColor: ground }]}
    >
      <Icon name={icon} size={swipeIcon} color={tint} />
    </Pressable>
  );
}

/**
 * The strip is taken out of the layout and stretched from top to bottom, so the sliding line alone
 * sets the height.
 */
const styles = StyleSheet.create({
  row: { position: "absolute", top: 0, bottom: 0, right: 0, flexDirection: "row" },
  action: { alignItems: "center", justifyContent: "center" },
});
