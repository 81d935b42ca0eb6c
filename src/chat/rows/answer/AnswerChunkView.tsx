import { memo } from "react";
import { View } from "react-native";
import { boxStyle, pick, useSpec, useTheme } from "@/design";
import { hashText } from "@/timeline/text/answerChunks";
import { Markdown } from "../../markdown/Markdown";
import { useChatActions } from "../chatActions";
import type { AnswerChunkViewProps } from "../rowProps";

/** A piece of what the agent wrote. */
export const AnswerChunkView = memo(function AnswerChunkView({
  markdown,
  done,
  narr,
}: AnswerChunkViewProps) {
  const theme = useTheme();
  const { onLink } = useChatActions();
  const { margin } = pick(useSpec("run-narration")).root;
  const answer = { markdown, done, hash: done ? hashText(markdown) : undefined };
  if (!narr) return <Markdown {...answer} onLink={onLink} />;
  return (
    <View style={boxStyle({ margin }, theme, { margin: true })}>
      <Markdown {...answer} tone="narr" onLink={onLink} />
    </View>
  );
});
