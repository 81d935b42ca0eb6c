import { View } from "react-native";
import { Icon, pick, useSpec, useTheme } from "@/design";

export type DisclosureProps = { open: boolean; size?: number; color?: string };

/** Tells whether what stands beneath a row is shown. */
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
