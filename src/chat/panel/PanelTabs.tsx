import { ScrollView, StyleSheet } from "react-native";
import { Icon, Pressable, roundRipple, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { PANEL_TABS, type PanelTab } from "./availableTabs";

type Props = {
  tabs: readonly PanelTab[];
  value: PanelTab;
  onChange: (tab: PanelTab) => void;
};

/** The tabs of the session panel, as glyphs: their names stand in the sheet's title. */
export function PanelTabs({ tabs, value, onChange }: Props) {
  const theme = useTheme();
  const { color } = theme;
  const { t } = useT();
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      // Else the first tap beside an open keyboard would only close that.
      keyboardShouldPersistTaps="handled"
      style={[styles.bar, { borderBottomColor: color.separator }]}
      contentContainerStyle={styles.row}
    >
      {PANEL_TABS.filter(({ id }) => tabs.includes(id)).map(({ id, label, icon }) => {
        const selected = id === value;
        return (
          <Pressable
            key={id}
            role="tab"
            aria-label={t(label)}
            aria-selected={selected}
            onPress={() => onChange(id)}
            ripple={roundRipple(theme, SIZE)}
            style={[styles.tab, selected && { backgroundColor: color.fillStrong }]}
          >
            <Icon
              name={icon}
              size={20}
              color={selected ? color.textHeading : color.textSecondary}
            />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const SIZE = 48;

const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0, borderBottomWidth: StyleSheet.hairlineWidth },
  row: { flexGrow: 1, justifyContent: "center", gap: 4, paddingHorizontal: 12, paddingBottom: 8 },
  tab: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: "center",
    justifyContent: "center",
  },
});
