import { useRef, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useStore } from "zustand";
import type { HarnessCapabilities } from "@/core/contract/catalog";
import { selectSession } from "@/core/stores/sessionsStore";
import {
  boxStyle,
  HeadingButton,
  Icon,
  LARGE_LETTERS,
  pick,
  rippleOf,
  textStyle,
  useMeasureInWindow,
  useSpec,
  useTheme,
} from "@/design";
import { useServices } from "@/services/useServices";
import { pressedBg } from "../parts/pressedBg";
import { SessionMenu } from "./SessionMenu";
import { useWhere } from "./useWhere";

export type SessionTitleProps = {
  sessionId: string;
  title: string;
  caps: HarnessCapabilities | undefined;
};

const MENU_GAP = 8;
/** The menu's distance from the safe area's top when the title's pill can't be measured. */
const MENU_TOP = 52;

/** In the middle of the header: what the session is called, where it runs, and its menu. */
export function SessionTitle({ sessionId, title, caps }: SessionTitleProps) {
  const theme = useTheme();
  const safe = useSafeAreaInsets();
  const { root, parts } = pick(useSpec("title-pill"));
  const session = useStore(useServices().stores.sessions, selectSession(sessionId));
  const where = useWhere(session);
  const pill = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  const [menu, setMenu] = useState({ visible: false, opening: 0, top: 0 });

  const close = () => setMenu((was) => ({ ...was, visible: false }));
  const open = () =>
    measureInWindow(pill.current, (_x, y, _width, height) => {
      const top = height ? y + height + MENU_GAP : safe.top + MENU_TOP;
      setMenu(({ opening }) => ({ visible: true, opening: opening + 1, top }));
    });

  const whereText = textStyle(parts.where?.text, theme);
  return (
    <>
      <View style={styles.heading}>
        <HeadingButton
          level={1}
          ref={pill}
          aria-label={title}
          aria-expanded={menu.visible}
          disabled={!session}
          onPress={menu.visible ? close : open}
          ripple={rippleOf(theme)}
          style={({ pressed }) => [
            styles.pill,
            boxStyle(root, theme, { size: "h" }),
            pressedBg(theme, pressed),
          ]}
        >
          {/* The system's header has a fixed height. */}
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.words, textStyle(parts.title?.text, theme)]}
          >
            {title}
          </Text>
          <View style={[styles.where, boxStyle(parts.where, theme), !session && styles.unknown]}>
            <Icon
              name={where.icon}
              size={parts.whereIcon?.icon?.size}
              color={theme.resolve(parts.whereIcon?.icon?.color)}
            />
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={LARGE_LETTERS}
              style={[styles.words, whereText]}
            >
              {where.label}
            </Text>
          </View>
        </HeadingButton>
      </View>
      {session && menu.opening > 0 ? (
        <SessionMenu
          {...menu}
          session={session}
          where={where}
          canShare={caps?.share_export !== false}
          onClose={close}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  // Between two buttons of a narrow phone.
  heading: { maxWidth: 220 },
  pill: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
  where: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
  // Hidden but laid out, so that the title doesn't jump when the session's record arrives.
  unknown: { opacity: 0 },
  words: { flexShrink: 1, maxWidth: "100%" },
});
