import { StyleSheet, Text, View } from "react-native";
import type { PlusUi } from "@/data/plan/plusSource";
import { alpha, Icon, Pressable, pressRipple, Spinner, touchSlop } from "@/design";
import { useT } from "@/i18n/useT";
import { useDarkTheme } from "./DarkScope";
import { deskCopy } from "./deskCopy";
import type { DeskPhase } from "./deskPhase";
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
export function DeskOverlay({ phase, big = false, onRetry, plus }: DeskOverlayProps) {
  const { t } = useT();
  const theme = useDarkTheme();
  const surface = useDeskSurface();
  const copy = deskCopy(phase, plus);
  if (!copy) return null;
  const { canvas, scrim, textHeading } = theme.color;
  const titleSize = big ? DESK.ovTitleBig : DESK.ovTitle;
  const bodySize = big ? DESK.ovBodyBig : DESK.ovBody;
  return (
    <View
      role="alert"
      // The last picture stays visible while it is only the connection that is gone.
      style={[styles.cover, { backgroundColor: phase === "reconn" ? scrim : alpha(canvas, 0.74) }]}
    >
      {copy.icon ? (
        <Icon name={copy.icon} size={big ? 26 : 22} color={textHeading} />
      ) : (
        <Spinner size={big ? "large" : "small"} color={textHeading} />
      )}
      <Text style={[styles.title, { color: textHeading, fontSize: titleSize }]}>
        {t(copy.title)}
      </Text>
      <Text
        style={[
          styles.body,
          { color: textHeading, fontSize: bodySize, lineHeight: 1.4 * bodySize },
        ]}
      >
        {t(copy.sub)}
      </Text>
      {copy.retry && onRetry ? (
        <Pressable
          role="button"
          onPress={onRetry}
          ripple={pressRipple(theme)}
          hitSlop={touchSlop(theme, { h: DESK.ovBtnH })}
          style={[styles.button, surface]}
        >
          <Text style={[styles.buttonLabel, { color: textHeading }]}>{t("Retry")}</Text>
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    gap: DESK.ovGap,
    paddingHorizontal: DESK.ovPadX,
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
