import type { Ref } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, pick, side, useShellSpec, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { BarIcon } from "../BarIcon";

export type HomeTopBarProps = {
  onMenu: () => void;
  menuButtonRef?: Ref<View>;
  /** Something unread waits behind the menu. */
  unread: boolean;
  /** How many sessions run; nothing while that isn't known. */
  running?: number;
  /** Opens the cloud computer. */
  onComputer: () => void;
};

export function HomeTopBar({
  onMenu,
  menuButtonRef,
  unread,
  running,
  onComputer,
}: HomeTopBarProps) {
  const { skin, color, resolve } = useTheme();
  const { t } = useT();
  const { root } = pick(useSpec("nav-bar"), "page");
  const { size, top, right, ring } = useShellSpec().pcDot;
  const look = {
    height: (root.h ?? 104) - (side(root.padding, 0) ?? 0),
    paddingHorizontal: side(root.padding, 1) ?? 12,
    backgroundColor: skin === "android" ? resolve(root.background) : undefined,
  };
  const dot = {
    top,
    right,
    width: size,
    height: size,
    borderRadius: size / 2,
    borderWidth: ring,
    borderColor: color.surface,
    backgroundColor: color.successDot,
  };
  return (
    <View style={[styles.bar, look]}>
      <IconButton
        ref={menuButtonRef}
        icon={<BarIcon name="menu" />}
        label={t("Menu")}
        badge={unread ? t("Unread notifications") : ""}
        onPress={onMenu}
      />
      <View>
        <IconButton
          icon={<BarIcon name="client-cloud" />}
          label={[t("Cloud computer"), running].filter((part) => part !== undefined).join(" · ")}
          onPress={onComputer}
        />
        {running ? <View style={[styles.dot, dot]} /> : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  dot: { position: "absolute", pointerEvents: "none" },
});
