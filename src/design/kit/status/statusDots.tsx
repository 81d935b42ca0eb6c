import { View } from "react-native";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";

/** Shows whether something is online. Put a word beside it that says the same. */
export function LiveDot({ tone = "ok" }: { tone?: "ok" | "off" | "warn" }) {
  const { root } = pick(useSpec("status"), `live-${tone}`, "live-ok");
  return <View style={boxStyle(root, useTheme(), { size: true })} />;
}

export function UnreadDot() {
  const { root } = pick(useSpec("status"), "unread");
  return <View style={boxStyle(root, useTheme(), { size: true })} />;
}
