import { StyleSheet, Text } from "react-native";
import { useStore } from "zustand";
import { useNavigation } from "@/common/navigation/useNavigation";
import { boxStyle, Icon, Pressable, pick, rippleOf, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { countTurns, showNavMap } from "./navTurns";

/** Floats over a longer conversation, counts its turns and opens their map. */
export function NavMapButton({ sessionId }: { sessionId: string }) {
  const theme = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  const turns = useStore(useServices().stores.rows, (state) =>
    countTurns(selectRows(sessionId)(state)),
  );
  const { root } = pick(useSpec("chat-extras"), "map-trigger");
  if (!showNavMap(turns)) return null;
  return (
    <Pressable
      role="button"
      aria-label={t("Conversation map")}
      onPress={() => navigation.navigate("ChatMap", { sessionId })}
      ripple={rippleOf(theme)}
      style={[
        styles.button,
        boxStyle(root, theme),
        { minWidth: root.w ?? theme.metrics.hit, minHeight: root.h ?? theme.metrics.hit },
      ]}
    >
      <Icon name="history" size={18} color={theme.color.textSecondary} />
      <Text style={textStyle(root.text, theme)}>{turns}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    position: "absolute",
    right: 8,
    // Of the list, not of the whole page: above a keyboard it would lie over the composer.
    top: "38%",
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
  },
});
