import { View } from "react-native";
import { useTheme } from "@/design";

export function StopSquare({ color }: { color: string }) {
  const size = useTheme().skin === "ios" ? 12 : 13;
  return <View style={{ width: size, height: size, borderRadius: 3, backgroundColor: color }} />;
}
