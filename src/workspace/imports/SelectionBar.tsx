import { StyleSheet, Text } from "react-native";
import { BottomBar, Button, showToast, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { CandidateBrowser } from "./useCandidates";

type SelectionBarProps = { browser: CandidateBrowser; canImport: boolean };

/** What can be done with the selected sessions. */
export function SelectionBar({ browser, canImport }: SelectionBarProps) {
  const { t, tf } = useT();
  const { type, color } = useTheme();
  const n = browser.selected.length;
  return (
    <BottomBar>
      <Text style={[styles.count, type.footnote, { color: color.textSecondary }]}>
        {tf("{n} selected", { n })}
      </Text>
      <Button
        size="small"
        variant="secondary"
        title={t("Clear selection")}
        disabled={n === 0}
        onPress={browser.clearSelection}
      />
      <Button
        size="small"
        variant="filled"
        title={t("Import")}
        disabled={n === 0 || !canImport}
        onPress={() => showToast(t("Import these sessions from {brand} on your computer."))}
      />
    </BottomBar>
  );
}

const styles = StyleSheet.create({ count: { flex: 1 } });
