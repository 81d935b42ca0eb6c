import { Image, StyleSheet } from "react-native";
import { useLoadFor } from "@/common/load/useLoadFor";
import { LIGHTBOX } from "./lightboxLook";
import type { Size } from "./zoom";

/** Android ends an app that draws a larger picture. */
const MOST_POINTS = 25_000_000;

/**
 * Android draws a picture smaller than it is, unless it is asked for all of it. Its picture library
 * (Fresco) keeps what it has drawn by address and wanted size, whether it is whole or not. So all other
 * views of the same picture name a size, or this one would be given theirs.
 */
export const SMALLER = { resizeMethod: "resize", resizeMultiplier: 2 } as const;

type Props = { uri: string /** How large it was drawn so far. */; drawn: Size };

/** A picture with all its points, over the smaller one that Android has drawn first. */
export function SharpImage({ uri, drawn }: Props) {
  const { data: size } = useLoadFor(uri, (address) => Image.getSize(address));
  const points = size ? size.width * size.height : 0;
  if (points <= drawn.w * drawn.h || points > MOST_POINTS) return null;
  return (
    <Image
      source={{ uri }}
      accessibilityIgnoresInvertColors
      resizeMode="contain"
      resizeMethod="none"
      style={[StyleSheet.absoluteFill, styles.image]}
    />
  );
}

const styles = StyleSheet.create({ image: { borderRadius: LIGHTBOX.imageRadius } });
