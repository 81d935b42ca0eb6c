import { Text } from "react-native";
import type { MarkdownProps } from "./markdownProps";

export function Markdown({ markdown }: MarkdownProps) {
  return <Text>{markdown}</Text>;
}
