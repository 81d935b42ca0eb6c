/*
 * Draws a blinking bar by flipping its opacity every 500 ms, so that it keeps its room in the
 * layout while it can't be seen.
 */
import { useEffect, useState } from "react";
import { View } from "react-native";

const BLINK_MS = 500;

export function Caret({ color, w, h }: { color: string; w: number; h: number }) {
  const [shown, setShown] = useState(true);
  useEffect(() => {
    const timer = setInterval(() => setShown((before) => !before), BLINK_MS);
    return () => clearInterval(timer);
  }, []);
  return <View style={{ width: w, height: h, backgroundColor: color, opacity: shown ? 1 : 0 }} />;
}
