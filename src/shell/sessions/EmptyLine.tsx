import { Text } from "react-native";
import { boxStyle, useShellSpec, useTheme } from "@/design";

type EmptyLineProps = {
  text: string;
  /** Level with the sections' heads, not with the sessions in a folder. */
  flat?: boolean;
};

/** Says in a section or folder why it holds nothing. */
export function EmptyLine({ text, flat }: EmptyLineProps) {
  const theme = useTheme();
  const { padding, flatLeft, size } = useShellSpec().empty;
  return (
    <Text
      numberOfLines={1}
      style={[
        { fontSize: size, color: theme.color.textTertiary },
        boxStyle({ padding }, theme),
        flat && { paddingLeft: flatLeft },
      ]}
    >
      {text}
    </Text>
  );
}
