import { Platform, StyleSheet, View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { IconButton, SegmentedControl, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { BarIcon } from "../BarIcon";
import type { SessionsLayout } from "./SessionsList";

export type SessionsHeaderProps = {
  layout: SessionsLayout;
  onLayout: (layout: SessionsLayout) => void;
};

/** At the end of the page's header: the search, and how the sessions are laid out. */
export function SessionsHeader({ layout, onLayout }: SessionsHeaderProps) {
  const { skin } = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  return (
    <View style={styles.row}>
      {/* The ios skin has it in the bar at the bottom. */}
      {skin === "android" ? (
        <IconButton
          icon={<BarIcon name="search" />}
          label={t("Search")}
          onPress={() => navigation.navigate("Search")}
        />
      ) : null}
      <SegmentedControl
        label={t("Sessions layout")}
        items={[
          { value: "recent", label: t("By time"), icon: "clock" },
          { value: "projects", label: t("By project"), icon: "folder" },
        ]}
        value={layout}
        onChange={onLayout}
        itemWidth={useShellSpec().viewSegW}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
    // Headers leave 4 after a button, which has room around its glyph; this ends in a drawn control. An
    // iPhone's leave 16 in any case.
    marginEnd: Platform.OS === "ios" ? 0 : 12,
  },
});
