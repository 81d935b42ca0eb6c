import { useState } from "react";
import { Image, StyleSheet } from "react-native";

/** The desktop's last picture, over its whole parent. A new one replaces it once it can be drawn. */
export function Snapshot({ frame }: { frame: string | undefined }) {
  const [drawn, setDrawn] = useState<string>();
  const layers = new Set([drawn, frame].filter((uri) => uri !== undefined));
  return [...layers].map((uri) => (
    <Image
      key={uri}
      source={{ uri }}
      resizeMode="cover"
      // Android fades a picture in, with nothing beneath any more: the desktop would flicker.
      fadeDuration={0}
      onLoad={() => setDrawn(uri)}
      style={StyleSheet.absoluteFill}
    />
  ));
}
