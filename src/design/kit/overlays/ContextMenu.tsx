import type { ReactNode } from "react";
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useT } from "@/i18n/useT";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import type { VariantOf } from "../../spec/specNames";
import { boxStyle, pick, side, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { menuSurface } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { innerRing } from "../buttons/innerRing";
import { Pressable } from "../buttons/Pressable";
import { rippleOf } from "../buttons/rippleOf";
import { contextMenuPlace } from "./contextMenuPlace";
import { Overlay } from "./Overlay";

export type ContextMenuItem = {
  label: string;
  /** For items that may bear the same label. */
  key?: string;
  icon?: IconName;
  /** In a menu that offers a choice. The chosen item has a tick for its icon. */
  selected?: boolean;
  danger?: boolean;
  /** Runs once the menu was told to close, so it may open something itself. */
  onPress: () => void;
};

export type ContextMenuProps = {
  visible: boolean;
  title?: string;
  items: readonly ContextMenuItem[];
  onClose: () => void;
  /**
   * The bottom edge of the menu's anchor, in window coordinates. Without it the menu is centred.
   */
  anchorY?: number;
  /** For an anchor on the right of the window. */
  alignEnd?: boolean;
  /** Drawn over the dimmed page: what the menu is about. */
  header?: ReactNode;
};

export function ContextMenu(props: ContextMenuProps) {
  const { visible, title, items, onClose, anchorY, alignEnd, header } = props;
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("context-menu"));
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const surface = menuSurface(theme);
  const withIcons = items.some(({ icon, selected }) => icon || selected);
  const edge = alignEnd ? "flex-end" : "flex-start";
  const itemHeight = parts.item?.h ?? 46;
  const padding =
    typeof root.padding === "object" ? (root.padding[0] ?? 0) + (root.padding[2] ?? 0) : 16;
  const place = contextMenuPlace(
    { anchorY, items: items.length, itemHeight, padding },
    { height: window.height, insets },
  );
  return (
    <Overlay
      visible={visible}
      onClose={onClose}
      backdrop={{ closes: true, label: t("Close menu"), color: theme.color.scrim }}
    >
      {header}
      <View style={[styles.place, place, { alignItems: anchorY === undefined ? "center" : edge }]}>
        <View
          role="menu"
          aria-label={title}
          style={[
            styles.panel,
            boxStyle(root, theme, { size: "w", padding: false }),
            { maxWidth: window.width - 32 },
            surface && { backgroundColor: surface.bg, boxShadow: surface.shadow },
          ]}
        >
          <ScrollView
            bounces={false}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={boxStyle({ padding: root.padding }, theme)}
          >
            {title ? (
              <Text
                numberOfLines={1}
                style={[
                  theme.type.caption,
                  styles.title,
                  {
                    color: theme.color.textTertiary,
                    paddingHorizontal: side(parts.item?.padding, 1) ?? 20,
                  },
                ]}
              >
                {title}
              </Text>
            ) : null}
            {items.map(({ key, ...item }) => (
              <Item
                key={key ?? item.label}
                {...item}
                withIcons={withIcons}
                height={itemHeight}
                parts={parts}
                onClose={onClose}
              />
            ))}
          </ScrollView>
        </View>
      </View>
    </Overlay>
  );
}

type ItemProps = ContextMenuItem & {
  /** Some items have an icon. The others leave its place empty, so that all labels begin on one edge. */
  withIcons: boolean;
  height: number;
  parts: VariantOf<"context-menu">["parts"];
  onClose: () => void;
};

function Item({ withIcons, height, parts, onClose, ...item }: ItemProps) {
  const { label, selected, danger, onPress } = item;
  const icon = selected ? "check" : item.icon;
  const theme = useTheme();
  const { color } = theme;
  const text = (danger ? parts.danger : parts.label)?.text ?? parts.item?.text;
  const mark = parts.icon?.icon;
  const size = mark?.size ?? 19;
  const tint = danger ? color.dangerText : (theme.resolve(mark?.color) ?? color.textPrimary);
  return (
    <Pressable
      role="menuitem"
      aria-label={label}
      aria-selected={selected}
      onPress={() => {
        onClose();
        onPress();
      }}
      ripple={rippleOf(theme, undefined, "strong")}
      style={({ pressed }) => [
        styles.item,
        innerRing,
        boxStyle(parts.item, theme),
        { height },
        pressed && theme.skin === "ios" && { backgroundColor: color.fillSubtle },
      ]}
    >
      {withIcons ? (
        <View style={{ width: size }}>
          {icon ? <Icon name={icon} size={size} color={tint} /> : null}
        </View>
      ) : null}
      <Text numberOfLines={1} style={[styles.label, textStyle(text, theme)]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  place: { position: "absolute", left: 16, right: 16, pointerEvents: "box-none" },
  panel: { flexShrink: 1, overflow: "hidden" },
  title: { paddingTop: 8, paddingBottom: 6 },
  item: { flexDirection: "row", alignItems: "center" },
  label: { flexShrink: 1 },
});
