import { Text } from "react-native";
import { useShellSpec, useTheme } from "@/design";

/** Says in the middle of a list why it holds nothing. */
export function EmptyNote({ text }: { text: string }) {
  const { color } = useTheme();
  const { py, px, size } = useShellSpec().emptyLine;
  return (
    <Text
      style={{
        paddingVertical: py,
        paddingHorizontal: px,
        fontSize: size,
        textAlign: "center",
        color: color.textTertiary,
      }}
    >
      {text}
    </Text>
  );
}
