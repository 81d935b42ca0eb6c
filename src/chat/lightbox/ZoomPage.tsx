import { memo, useEffect, useState } from "react";
import { Animated, Image, Platform, StyleSheet, Text, View } from "react-native";
import { browserStyle, Icon, Spinner } from "@/design";
import { useT } from "@/i18n/useT";
import { type LightboxImage, useImageUri } from "./lightboxImage";
import { LIGHTBOX } from "./lightboxLook";
import { loadedSize } from "./loadedSize";
import { SharpImage, SMALLER } from "./SharpImage";
import { useZoom } from "./useZoom";
import { fitSize, type Size } from "./zoom";

export type ZoomPageProps = {
  img: LightboxImage;
  /** The window, and what the bars leave of it. */
  box: Size;
  fitBox: Size;
  active: boolean;
  onZoom(zoomed: boolean): void;
  onTap(onImage: boolean): void;
  onUri(key: string, uri: string): void;
};

/** One picture on a page as large as the window. */
export const ZoomPage = memo(function ZoomPage(props: ZoomPageProps) {
  const { img, box, fitBox, active, onZoom, onTap, onUri } = props;
  const { t } = useT();
  const { uri, failed } = useImageUri(img);
  const [natural, setNatural] = useState<Size>();
  const [broken, setBroken] = useState(false);
  const fitted = fitSize(fitBox, natural);
  const { handlers, transform } = useZoom({ box, fitted, onZoom, onTap }, active);
  useEffect(() => {
    if (uri) onUri(img.key, uri);
  }, [onUri, img.key, uri]);

  const lost = failed || broken;
  const fail = () => setBroken(true);
  return (
    <View
      {...handlers}
      aria-hidden={!active}
      style={[styles.page, { width: box.w, height: box.h }]}
    >
      {uri && !lost ? (
        <Animated.View style={[styles.untouched, { width: fitted.w, height: fitted.h, transform }]}>
          <Image
            source={{ uri }}
            {...SMALLER}
            aria-label={img.label}
            accessible
            accessibilityIgnoresInvertColors
            resizeMode="contain"
            onLoad={(event) => loadedSize(event, uri).then(setNatural, fail)}
            onError={fail}
            style={styles.image}
          />
          {Platform.OS === "android" && active && natural ? (
            <SharpImage uri={uri} drawn={natural} />
          ) : null}
        </Animated.View>
      ) : null}
      {lost ? (
        <View style={[styles.over, styles.untouched, { opacity: LIGHTBOX.quiet }]}>
          <Icon name="photo" size={32} color={LIGHTBOX.ink} />
          <Text style={styles.failure}>{t("Couldn’t load the image")}</Text>
        </View>
      ) : natural ? null : (
        <View style={[styles.over, styles.untouched]}>
          <Spinner size="large" color={LIGHTBOX.ink} />
        </View>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  page: {
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    // Without this a pinch would zoom the browser's whole page.
    ...browserStyle({ touchAction: "pan-x", userSelect: "none" }),
  },
  // Touches must begin on the page itself: its children may unmount in the middle of a gesture.
  untouched: { pointerEvents: "none" },
  image: { width: "100%", height: "100%", borderRadius: LIGHTBOX.imageRadius },
  over: { position: "absolute", alignItems: "center", gap: 12 },
  failure: { fontSize: 14, color: LIGHTBOX.ink },
});
