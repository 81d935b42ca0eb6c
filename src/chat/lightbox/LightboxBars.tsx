import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { LbxButton, NoButton } from "./LbxButton";
import { LIGHTBOX } from "./lightboxLook";
import { counter } from "./zoom";

export type LightboxBarsProps = {
  index: number;
  count: number;
  label: string | undefined;
  onClose(): void;
  onTurn(index: number): void;
  /** Absent while the picture has no address. */
  onOpenExternal: (() => void) | undefined;
};

const { inset, ink, quiet, textSize } = LIGHTBOX;

/** What lies over the picture, above and below. */
export function LightboxBars({ index, count, label, onTurn, ...props }: LightboxBarsProps) {
  const { t } = useT();
  const { fonts } = useTheme();
  const safe = useSafeAreaInsets();
  const several = count > 1;
  return (
    <>
      <View style={[styles.bar, { top: safe.top + inset }]}>
        <LbxButton icon="close" label={t("Close")} onPress={props.onClose} />
        {several ? (
          <Text style={[styles.text, { fontFamily: fonts.mono, opacity: quiet }]}>
            {counter(index, count)}
          </Text>
        ) : null}
        {props.onOpenExternal ? (
          <LbxButton icon="openExt" label={t("Open in browser")} onPress={props.onOpenExternal} />
        ) : (
          <NoButton />
        )}
      </View>
      {several || label ? (
        <View style={[styles.bar, { bottom: Math.max(safe.bottom, inset) + 8 }]}>
          {several ? (
            <LbxButton
              icon="back"
              label={t("Previous image")}
              disabled={index === 0}
              onPress={() => onTurn(index - 1)}
            />
          ) : (
            <NoButton />
          )}
          <Text numberOfLines={1} style={styles.text}>
            {label}
          </Text>
          {several ? (
            <LbxButton
              icon="fwd"
              label={t("Next image")}
              disabled={index === count - 1}
              onPress={() => onTurn(index + 1)}
            />
          ) : (
            <NoButton />
          )}
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: "absolute",
    left: inset,
    right: inset,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 12,
    pointerEvents: "box-none",
  },
  text: { flexShrink: 1, fontSize: textSize, color: ink },
});
