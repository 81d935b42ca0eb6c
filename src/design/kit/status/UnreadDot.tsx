import { View } from "react-native";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";

export function UnreadDot() {
  const { root } = pick(useSpec("status"), "unread");
  return <View style={boxStyle(root, useTheme(), { size: true })} />;
}
