import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { StyleSheet, Text, type View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import {
  Alert,
  Close,
  IconButton,
  Pressable,
  PressPause,
  rippleOf,
  useMeasureInWindow,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { bannerWords, type NoticeBannerItem } from "../model/noticeBanners";

type NoticeBannerProps = {
  items: readonly NoticeBannerItem[];
  layer: "root" | "screen";
  onOpen: () => void;
  onDismiss: () => void;
};

const BELOW_EDGE = 8;

/**
 * Where the banner begins in its layer, clear of the status bar. That lies over the app's root and over
 * whatever fills the window, but not over a sheet or below a header. On a phone `measureInWindow` calls
 * back within the layout effect, so the banner is never drawn in a wrong place first.
 */
function usePlace(layer: NoticeBannerProps["layer"]) {
  const { top: statusBar } = useSafeAreaInsets();
  const measureInWindow = useMeasureInWindow();
  const card = useRef<View>(null);
  const [layerTop, setLayerTop] = useState(layer === "root" ? 0 : statusBar);
  const top = BELOW_EDGE + Math.max(0, statusBar - layerTop);
  const place = useEffectEvent(() =>
    measureInWindow(card.current, (_x, y) => setLayerTop(y - top)),
  );
  useLayoutEffect(() => place(), []);
  return { card, top };
}

/** A press so soon was meant for what the banner has covered, such as a header's button, or for another notice. */
const UNREAD_MS = 600;

/** Tells of a notice, or of several tasks that ended together, over the top of what is on screen. */
export const NoticeBanner = (props: NoticeBannerProps) =>
  props.items.length > 0 ? <Card {...props} /> : null;

function Card({ items, layer, onOpen, onDismiss }: NoticeBannerProps) {
  const theme = useTheme();
  const { color, m3, type, shadow } = theme;
  const { t } = useT();
  const { card, top } = usePlace(layer);
  const { title, body } = bannerWords(items, t);
  const [pause] = useState(() => new PressPause(UNREAD_MS));
  const told = items.map(({ id }) => id).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each notice, but not for more words about it
  useEffect(() => pause.begin(), [pause, told]);
  const surface = m3
    ? { backgroundColor: m3.high, boxShadow: shadow.m3High }
    : {
        backgroundColor: color.surface,
        borderWidth: 1,
        borderColor: color.borderStrong,
        boxShadow: shadow.overlay,
      };
  return (
    <Alert ref={card} says={null} style={[styles.card, surface, { top }]}>
      <Pressable
        role="button"
        aria-label={title}
        onPress={() => {
          if (!pause.on) onOpen();
        }}
        ripple={rippleOf(theme)}
        style={({ pressed }) => [styles.main, pressed && !m3 && styles.pressed]}
      >
        <Text numberOfLines={1} style={[type.stateTitle, { color: color.textHeading }]}>
          {title}
        </Text>
        {body ? (
          <Text numberOfLines={2} style={[type.alertBody, { color: color.textSecondary }]}>
            {body}
          </Text>
        ) : null}
      </Pressable>
      <IconButton
        label={t("Dismiss notification")}
        icon={<Close size={18} color={color.textSecondary} />}
        onPress={onDismiss}
      />
    </Alert>
  );
}

const styles = StyleSheet.create({
  card: {
    position: "absolute",
    left: 12,
    right: 12,
    // Above the toast.
    zIndex: 120,
    flexDirection: "row",
    alignItems: "center",
    borderRadius: 16,
    overflow: "hidden",
  },
  main: { flex: 1, gap: 2, paddingVertical: 12, paddingLeft: 16, paddingRight: 4 },
  pressed: { opacity: 0.6 },
});
