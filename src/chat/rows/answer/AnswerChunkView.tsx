import { memo } from "react";
import { View } from "react-native";
import { boxStyle, pick, useSpec, useTheme } from "@/design";
import { Markdown } from "../../markdown/Markdown";
import { useChatActions } from "../chatActions";
import type { AnswerChunkViewProps } from "../rowProps";

/** A piece of what the agent wrote. */
export const AnswerChunkView = memo(function AnswerChunkView({
  narr,
  ...answer
}: AnswerChunkViewProps) {
  const theme = useTheme();
  const { onLink } = useChatActions();
  const { margin } = pick(useSpec("run-narration")).root;
  if (!narr) return <Markdown {...answer} onLink={onLink} />;
  return (
    <View style={boxStyle({ margin }, theme, { margin: true })}>
      <Markdown {...answer} tone="narr" onLink={onLink} />
    </View>
  );
});
