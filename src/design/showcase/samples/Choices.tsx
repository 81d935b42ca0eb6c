/*
 * Shows two groups of option rows in which one row at a time is selected. Each group keeps its
 * choice in local state, so choosing a colour theme here only moves the mark and doesn't switch
 * the page's theme.
 */
import { useState } from "react";
import { View } from "react-native";
import { Group } from "../../kit/lists/Group";
import { OptionRow } from "../../kit/lists/OptionRow";
import { FAMILIES, type Family } from "../../theme/families";
import { useTheme } from "../../theme/useTheme";
import { familyName } from "../familyName";

/**
 * The keys are the values that are stored, and the rows follow the order written here.
 */
const LANGUAGES = { zh: "简体中文", en: "English", ja: "日本語" };

export function Choices() {
  const { skin, color } = useTheme();
  const [language, setLanguage] = useState("zh");
  // Starts at a fixed family, whichever one the page is drawn in.
  const [family, setFamily] = useState<Family>("midnight");
  // The footer follows the skin, as the mark does. The patch shows the current theme's accent on
  // the selected row and a neutral fill on the others, not each family's own colour. The last row
  // can't be chosen.
  return (
    <View style={{ paddingBottom: 16 }}>
      <Group label="Language">
        {Object.entries(LANGUAGES).map(([value, title]) => (
          <OptionRow
            key={value}
            title={title}
            selected={value === language}
            onPress={() => setLanguage(value)}
          />
        ))}
      </Group>
      <Group
        label="Color theme"
        footer={skin === "android" ? "Android：行首 M3 单选圈，不打勾。" : "iOS：选中项行尾打勾。"}
      >
        {FAMILIES.map((value) => (
          <OptionRow
            key={value}
            title={familyName(value)}
            selected={value === family}
            onPress={() => setFamily(value)}
            leading={<Patch color={value === family ? color.accent : color.fillStrong} />}
          />
        ))}
        <OptionRow title="High contrast" sub="Coming soon" selected={false} disabled />
      </Group>
    </View>
  );
}

const Patch = ({ color }: { color: string }) => (
  <View style={{ width: 20, height: 20, borderRadius: 6, backgroundColor: color }} />
);
