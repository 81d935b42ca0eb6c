import { StyleSheet, Text, View } from "react-native";
import { useLate } from "@/common/views/useLate";
import type { PlusUi } from "@/data/plan/plusSource";
import {
  Alert,
  alpha,
  BalancedText,
  Icon,
  LARGE_LETTERS,
  Pressable,
  rippleOf,
  Spinner,
  touchSlop,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useDarkTheme } from "./DarkScope";
import { type DeskCopy, deskCopy } from "./deskCopy";
import { DESK_FAIL_AFTER_MS, type DeskPhase } from "./deskPhase";
import { DESK } from "./deskSizes";
import { useDeskSurface } from "./GlassPill";

type DeskOverlayProps = {
  phase: DeskPhase;
  /** Over a whole screen. */
  big?: boolean;
  onRetry?: () => void;
  plus?: PlusUi;
};

/** Says why the desktop can't be seen, over whatever it covers. */
export function DeskOverlay({ phase, plus, ...words }: DeskOverlayProps) {
  const { t } = useT();
  const theme = useDarkTheme();
  const late = useLate();
  const long = useLate(DESK_FAIL_AFTER_MS);
  const copy = deskCopy(phase, plus, !long);
  if (!copy) return null;
  const isTold = copy.icon !== undefined || late;
  const { canvas, scrim } = theme.color;
  return (
    <Alert
      says={isTold ? `${t(copy.title)}\n${t(copy.sub)}` : null}
      // The last picture stays visible while it is only the connection that is gone.
      style={[styles.cover, { backgroundColor: phase === "reconn" ? scrim : alpha(canvas, 0.74) }]}
    >
      {isTold ? (
        <View
          style={[styles.words, phase === "reconn" && { backgroundColor: alpha(canvas, 0.74) }]}
        >
          <Words copy={copy} {...words} />
        </View>
      ) : null}
    </Alert>
  );
}

function Words({
  copy,
  big,
  onRetry,
}: { copy: DeskCopy } & Pick<DeskOverlayProps, "big" | "onRetry">) {
  const { t } = useT();
  const theme = useDarkTheme();
  const surface = useDeskSurface();
  const color = theme.color.textHeading;
  // A small desktop has only so much room.
  const maxFontSizeMultiplier = big ? undefined : LARGE_LETTERS;
  const titleSize = big ? DESK.ovTitleBig : DESK.ovTitle;
  const bodySize = big ? DESK.ovBodyBig : DESK.ovBody;
  return (
    <>
      {copy.icon ? (
        <Icon name={copy.icon} size={big ? 26 : 22} color={color} />
      ) : (
        <Spinner size={big ? "large" : "small"} color={color} />
      )}
      <Text
        maxFontSizeMultiplier={maxFontSizeMultiplier}
        style={[styles.title, { color, fontSize: titleSize }]}
      >
        {t(copy.title)}
      </Text>
      <BalancedText
        maxFontSizeMultiplier={maxFontSizeMultiplier}
        style={[styles.body, { color, fontSize: bodySize, lineHeight: 1.4 * bodySize }]}
      >
        {t(copy.sub)}
      </BalancedText>
      {copy.retry && onRetry ? (
        <Pressable
          role="button"
          onPress={onRetry}
          ripple={rippleOf(theme)}
          hitSlop={touchSlop(theme, { h: DESK.ovBtnH })}
          style={[styles.button, surface]}
        >
          <Text maxFontSizeMultiplier={LARGE_LETTERS} style={[styles.buttonLabel, { color }]}>
            {t("Retry")}
          </Text>
        </Pressable>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
  },
  words: {
    alignItems: "center",
    gap: DESK.ovGap,
    paddingHorizontal: DESK.ovPadX,
    paddingVertical: 12,
    borderRadius: 16,
  },
  title: { fontWeight: "600", textAlign: "center" },
  body: { maxWidth: DESK.ovMaxW, opacity: DESK.ovBodyOpacity, textAlign: "center" },
  button: {
    height: DESK.ovBtnH,
    borderRadius: DESK.ovBtnH / 2,
    paddingHorizontal: DESK.ovBtnPadX,
    marginTop: DESK.ovBtnTop,
    justifyContent: "center",
  },
  buttonLabel: { fontSize: DESK.ovBtnFont, fontWeight: "500" },
});
