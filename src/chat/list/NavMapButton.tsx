import { useEffect, useState } from "react";
import { Animated, StyleSheet, Text } from "react-native";
import { useStore } from "zustand";
import { nativeDriver } from "@/common/gestures/nativeDriver";
import { useNavigation } from "@/common/navigation/useNavigation";
import {
  boxStyle,
  Icon,
  isFocusByKeys,
  Pressable,
  pick,
  rippleOf,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { countTurns, showNavMap } from "./navTurns";

type Props = {
  sessionId: string;
  /** It would lie on what is being read, or on the buttons of a request. */
  hidden: boolean;
};

/**
 * Floats over a longer conversation, counts its turns and opens their map. While it is `hidden`,
 * only the keyboard's focus brings it up, and touches go through it.
 */
export function NavMapButton({ sessionId, hidden }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  const turns = useStore(useServices().stores.rows, (state) =>
    countTurns(selectRows(sessionId)(state)),
  );
  const [focused, setFocused] = useState(false);
  const shown = !hidden || focused;
  const opacity = useFade(shown, theme.motion.durationModerate);
  const { root } = pick(useSpec("chat-extras"), "map-trigger");
  if (!showNavMap(turns)) return null;
  const box = boxStyle(root, theme);
  const open = () => navigation.navigate("ChatMap", { sessionId });
  return (
    <Pressable
      role="button"
      aria-label={t("Conversation map")}
      onPress={open}
      // An iPhone's reader would else press what lies beneath.
      onAccessibilityTap={open}
      onFocus={() => setFocused(isFocusByKeys())}
      onBlur={() => setFocused(false)}
      ripple={rippleOf(theme)}
      style={[
        styles.button,
        { borderRadius: box.borderRadius, pointerEvents: shown ? "auto" : "none" },
      ]}
    >
      {/* Not the whole button fades: readers pass over what can't be seen. */}
      <Animated.View
        style={[
          styles.content,
          box,
          { minWidth: root.w ?? theme.metrics.hit, minHeight: root.h ?? theme.metrics.hit },
          { opacity },
        ]}
      >
        <Icon name="history" size={18} color={theme.color.textSecondary} />
        <Text style={textStyle(root.text, theme)}>{turns}</Text>
      </Animated.View>
    </Pressable>
  );
}

function useFade(shown: boolean, duration: number): Animated.Value {
  const [opacity] = useState(() => new Animated.Value(shown ? 1 : 0));
  useEffect(() => {
    const toValue = shown ? 1 : 0;
    Animated.timing(opacity, { toValue, duration, useNativeDriver: nativeDriver }).start();
  }, [opacity, shown, duration]);
  return opacity;
}

const styles = StyleSheet.create({
  button: {
    position: "absolute",
    right: 8,
    // Of the list, not of the whole page: above a keyboard it would lie over the composer.
    top: "38%",
  },
  content: { flexDirection: "row", alignItems: "center", justifyContent: "center" },
});
