import { View } from "react-native";
import { Icon, pick, useSpec, useTheme } from "@/design";

export type DisclosureProps = { open: boolean; size?: number; color?: string };

/** The chevron that shows whether a row is expanded. */
export function Disclosure({ open, size, color }: DisclosureProps) {
  const theme = useTheme();
  const { chevron } = pick(useSpec("run-head"), "done").parts;
  return (
    <View style={open && { transform: [{ rotate: "180deg" }] }}>
      <Icon
        name="down"
        size={size ?? chevron?.icon?.size}
        color={color ?? theme.color.textQuaternary}
      />
    </View>
  );
}
