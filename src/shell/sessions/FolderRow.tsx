import { StyleSheet, Text, View } from "react-native";
import type { SessionItem } from "@/data/feed/sessionItems";
import {
  boxStyle,
  Icon,
  innerRing,
  Pressable,
  rippleOf,
  roundRipple,
  touchSlop,
  useShellSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { FoldedStatus } from "./FoldedStatus";

export type FolderRowProps = {
  name: string;
  open: boolean;
  toggle: () => void;
  /** Starts a session in the project. */
  onNew: () => void;
  items: readonly SessionItem[];
};

/** A project in the list of sessions, which folds them. */
export function FolderRow({ name, open, toggle, onNew, items }: FolderRowProps) {
  const theme = useTheme();
  const { t } = useT();
  const { color } = theme;
  const { folder } = useShellSpec();
  const size = folder.newHit;
  const [, right] = folder.padding;
  // What keeps the mark in the column of the sessions' marks.
  const beforeButton = folder.gap + 8;
  return (
    <View>
      <Pressable
        role="button"
        aria-expanded={open}
        onPress={toggle}
        ripple={rippleOf(theme, undefined, "strong")}
        style={[
          styles.row,
          innerRing,
          { minHeight: folder.h, gap: folder.gap },
          boxStyle({ padding: folder.padding }, theme),
          { paddingRight: right + size },
        ]}
      >
        <Icon
          name={open ? "folder-open" : "folder"}
          size={folder.icon}
          color={color.textSecondary}
        />
        <Text
          numberOfLines={1}
          style={[
            styles.name,
            { fontSize: folder.size, fontWeight: folder.weight, color: color.textHeading },
          ]}
        >
          {name}
        </Text>
        {open ? null : <FoldedStatus items={items} end={beforeButton} />}
      </Pressable>
      <Pressable
        role="button"
        aria-label={`${t("New session")} · ${name}`}
        onPress={onNew}
        ripple={roundRipple(theme, size, "strong")}
        hitSlop={touchSlop(theme, { w: size, h: size })}
        style={[
          styles.new,
          {
            right,
            top: (folder.h - size) / 2,
            width: size,
            height: size,
            borderRadius: size / 2,
          },
        ]}
      >
        <Icon name="compose" size={folder.newIcon} color={color.textSecondary} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  name: { flex: 1, minWidth: 0 },
  new: { position: "absolute", alignItems: "center", justifyContent: "center" },
});
