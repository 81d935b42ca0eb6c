import { View } from "react-native";
import { useTheme } from "../theme/useTheme";
import { Icon } from "./Icon";

type GlyphProps = { size?: number; color?: string };

export function Chevron({ size = 14, color }: GlyphProps) {
  const theme = useTheme();
  return <Icon name="chevron" size={size} color={color ?? theme.color.textQuaternary} />;
}

/** Two chevrons on top of each other: a value that opens a choice. */
export function UpDown({ size = 10, color }: GlyphProps) {
  const theme = useTheme();
  const tint = color ?? theme.color.textTertiary;
  return (
    <View style={{ width: size, alignItems: "center" }}>
      <Icon name="up" size={size} color={tint} />
      <View style={{ marginTop: -0.35 * size }}>
        <Icon name="down" size={size} color={tint} />
      </View>
    </View>
  );
}

export const Check = ({ size = 18, color }: GlyphProps) => (
  <Icon name="check" size={size} color={color} />
);
export const Close = ({ size = 21, color }: GlyphProps) => (
  <Icon name="close" size={size} color={color} />
);
export const Plus = ({ size = 21, color }: GlyphProps) => (
  <Icon name="plus" size={size} color={color} />
);
export const Back = ({ size = 21, color }: GlyphProps) => (
  <Icon name="back" size={size} color={color} />
);

/** The android skin's back arrow. The icon set has it only pointing right, so it is mirrored. */
export const BackArrow = ({ size = 24, color }: GlyphProps) => (
  <View style={{ transform: [{ scaleX: -1 }] }}>
    <Icon name="fwd" size={size} color={color} />
  </View>
);
