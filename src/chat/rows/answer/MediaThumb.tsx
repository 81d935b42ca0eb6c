import { useState } from "react";
import { Image, StyleSheet, Text } from "react-native";
import { boxStyle, Icon, Pressable, pick, rippleOf, useSpec, useTheme } from "@/design";
import { type LightboxImage, useImageUri } from "../../lightbox/lightboxImage";
import { SMALLER } from "../../lightbox/SharpImage";

/** A thumbnail; shows the picture's name until it has loaded. */
export function MediaThumb({ image, onPress }: { image: LightboxImage; onPress: () => void }) {
  const theme = useTheme();
  const { color, type } = theme;
  const { shot } = pick(useSpec("chat-extras"), "shots").parts;
  const { uri } = useImageUri(image);
  const [broken, setBroken] = useState<string>();
  return (
    <Pressable
      role="button"
      aria-label={image.label}
      disabled={!uri}
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={[styles.tile, boxStyle(shot, theme), { backgroundColor: color.fillSubtle }]}
    >
      {uri && uri !== broken ? (
        <Image
          source={{ uri }}
          {...SMALLER}
          resizeMode="cover"
          accessibilityIgnoresInvertColors
          onError={() => setBroken(uri)}
          style={StyleSheet.absoluteFill}
        />
      ) : (
        <>
          <Icon name="photo" size={22} color={color.textTertiary} />
          <Text numberOfLines={1} style={[styles.name, type.rowSub, { color: color.textTertiary }]}>
            {image.label}
          </Text>
        </>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    aspectRatio: 4 / 3,
    alignItems: "center",
    justifyContent: "center",
    gap: 4,
    overflow: "hidden",
  },
  name: { maxWidth: "90%" },
});
