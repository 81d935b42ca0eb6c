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
import { MAP_TOP } from "./scroll/listRules";

type Props = {
  sessionId: string;
  /** It would lie on an open request. */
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
  const { opacity, isThere } = useFade(!hidden || focused, theme.motion.durationModerate);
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
        { borderRadius: box.borderRadius, pointerEvents: isThere ? "auto" : "none" },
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

/**
 * `isThere` once it shows whole. It may come up where a request was just answered or an edit sent, and the
 * second press of an unsteady hand isn't meant for it.
 */
function useFade(shown: boolean, duration: number): { opacity: Animated.Value; isThere: boolean } {
  const [opacity] = useState(() => new Animated.Value(0));
  const [hasCome, setHasCome] = useState(false);
  useEffect(() => {
    const toValue = shown ? 1 : 0;
    Animated.timing(opacity, { toValue, duration, useNativeDriver: nativeDriver }).start(
      ({ finished }) => finished && setHasCome(shown),
    );
  }, [opacity, shown, duration]);
  return { opacity, isThere: shown && hasCome };
}

const styles = StyleSheet.create({
  button: {
    position: "absolute",
    right: 8,
    // Of the list, not of the whole page: above a keyboard it would lie over the composer.
    top: `${MAP_TOP * 100}%`,
  },
  content: { flexDirection: "row", alignItems: "center", justifyContent: "center" },
});
