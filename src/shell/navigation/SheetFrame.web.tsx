import {
  type ReactElement,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { StyleSheet, useWindowDimensions, View } from "react-native";
import type { RouteOptions } from "@/common/navigation/routeNames";
import {
  boxStyle,
  browserStyle,
  Pressable,
  pick,
  useLayer,
  useScreenBack,
  useSpec,
  useTheme,
} from "@/design";
import { followSheetDrag } from "./followSheetDrag";
import { slideIn, slideOut } from "./sheetMotion";
import { FREE_ABOVE, sheetRests } from "./sheetRests";

type Props = {
  title?: string;
  detents: RouteOptions["sheetAllowedDetents"];
  navigation: { goBack(): void; isFocused(): boolean };
  children: ReactElement;
};

/** The share of a phone's window that is left above its keyboard, at most. */
const KEYBOARD_LEAVES = 0.75;

/** What a phone puts around a sheet: the page dimmed behind it, and a panel that can be dragged away. */
export function SheetFrame({ title, detents, navigation, children }: Props) {
  const theme = useTheme();
  const { root } = pick(useSpec("sheet"), "large");
  const { height: windowHeight } = useWindowDimensions();
  const rests = sheetRests(detents, windowHeight);
  // How many rests are higher: only the lowest come and go with the window's height.
  const [higher, setHigher] = useState(rests.length - 1);
  // A phone's keyboard takes its room from the window: the sheet then needs all that is left, and keeps it.
  const [tallest, setTallest] = useState(windowHeight);
  if (windowHeight > tallest) setTallest(windowHeight);
  if (windowHeight < KEYBOARD_LEAVES * tallest && higher > 0) setHigher(0);
  const frame = useRef<View>(null);
  const panel = useRef<View>(null);

  useLayer([frame]);
  useLayoutEffect(() => {
    const whole = frame.current;
    if (!(whole instanceof HTMLElement)) return;
    slideIn(whole);
    return () => slideOut(whole);
  }, []);

  const currentRests = useEffectEvent(() => rests);
  const close = useEffectEvent(() => {
    navigation.goBack();
    return !navigation.isFocused();
  });
  useEffect(() => {
    if (!(panel.current instanceof HTMLElement)) return;
    return followSheetDrag(panel.current, {
      rests: () => currentRests(),
      onRest: (height) => setHigher(currentRests().filter((rest) => rest > height).length),
      onClose: () => close(),
    });
  }, []);

  return (
    <View ref={frame} style={StyleSheet.absoluteFill}>
      <Pressable
        aria-hidden
        tabIndex={-1}
        onPress={() => navigation.goBack()}
        style={[StyleSheet.absoluteFill, { backgroundColor: theme.color.scrim }]}
      />
      <View
        ref={panel}
        role="dialog"
        aria-label={title}
        tabIndex={-1}
        style={[
          styles.panel,
          boxStyle(root, theme),
          {
            height: rests.at(-1 - higher) ?? rests.at(-1),
            maxHeight: rests.length > 0 ? undefined : windowHeight - FREE_ABOVE,
          },
        ]}
      >
        <EscapeCloses navigation={navigation} />
        {children}
      </View>
    </View>
  );
}

/** Rendered before the sheet's content: the newest listener is asked first, so the content gets Escape first. */
function EscapeCloses({ navigation }: Pick<Props, "navigation">) {
  useScreenBack(() => {
    navigation.goBack();
    return true;
  });
  return null;
}

const styles = StyleSheet.create({
  panel: {
    position: "absolute",
    left: 0,
    right: 0,
    bottom: 0,
    overflow: "hidden",
    // A drag by the header belongs to the sheet. What scrolls within it still does.
    ...browserStyle({ touchAction: "none" }),
  },
});
