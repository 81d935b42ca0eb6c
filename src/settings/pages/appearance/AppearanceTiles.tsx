import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  type Family,
  Pressable,
  pick,
  type ThemeSettings,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { AppearancePicture } from "./AppearancePicture";
import { MODE_LABELS } from "./appearanceNames";

type DisplayMode = ThemeSettings["mode"];

/** Not in the order of the page, which begins with the system's. */
const TILES: readonly DisplayMode[] = ["light", "dark", "system"];

type Props = { value: DisplayMode; family: Family; onChange: (mode: DisplayMode) => void };

/** The display modes as pictures to choose from. */
export function AppearanceTiles({ value, family, onChange }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const { color } = theme;
  const { root, parts } = pick(useSpec("appearance-tiles"));
  return (
    <View
      role="radiogroup"
      aria-label={t("Display mode")}
      style={[styles.row, boxStyle(root, theme)]}
    >
      {TILES.map((mode) => {
        const selected = mode === value;
        const label = t(MODE_LABELS[mode]);
        return (
          <Pressable
            key={mode}
            role="radio"
            aria-label={label}
            aria-checked={selected}
            onPress={() => onChange(mode)}
            style={styles.tile}
          >
            <View
              style={[
                styles.picture,
                boxStyle({ radius: parts.tile?.radius ?? 14 }, theme),
                selected
                  ? { borderWidth: 2, borderColor: color.accent }
                  : { borderWidth: 1, borderColor: color.borderStrong },
              ]}
            >
              <AppearancePicture mode={mode} family={family} w={parts.tile?.w} h={parts.tile?.h} />
            </View>
            <Text
              style={[textStyle(parts.label?.text, theme), selected && { color: color.accentText }]}
            >
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row" },
  tile: { flex: 1, alignItems: "center", gap: 8 },
  picture: { width: "100%", aspectRatio: 1.5, overflow: "hidden" },
});
