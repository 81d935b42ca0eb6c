import { StyleSheet, View } from "react-native";
import { alpha, Button, Icon, type IconName, pick, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

type DeskActionsProps = { disabled: boolean; onWatch: () => void; onTake: () => void };

export function DeskActions({ disabled, onWatch, onTake }: DeskActionsProps) {
  const { t } = useT();
  const { skin } = useTheme();
  const button = skin === "android" ? undefined : styles.half;
  return (
    <View style={[styles.row, skin === "android" && styles.end]}>
      <Button
        variant="secondary"
        title={t("Watch")}
        icon={<Glyph name="eye" on="secondary" disabled={disabled} />}
        disabled={disabled}
        onPress={onWatch}
        style={button}
      />
      <Button
        variant="filled"
        title={t("Take over")}
        icon={<Glyph name="cursor" on="filled" disabled={disabled} />}
        disabled={disabled}
        onPress={onTake}
        style={button}
      />
    </View>
  );
}

type GlyphProps = { name: IconName; on: "secondary" | "filled"; disabled: boolean };

/** In the colour of its button's label. */
function Glyph({ name, on, disabled }: GlyphProps) {
  const { skin, color, resolve } = useTheme();
  const own = resolve(pick(useSpec("button"), on).root.text?.color);
  const faded = skin === "ios" ? color.textTertiary : alpha(color.textHeading, 0.38);
  return <Icon name={name} size={18} color={disabled ? faded : own} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 8 },
  end: { flexWrap: "wrap", justifyContent: "flex-end" },
  half: { flex: 1, height: 44, borderRadius: 22 },
});
