import { Icon, Tag, tagColors, useTheme } from "@/design";

/** What has become of a change that an answer proposed. */
export function DecisionLine({ done = false, children }: { done?: boolean; children: string }) {
  const theme = useTheme();
  const tone = done ? "ok" : "neutral";
  const glyph = (
    <Icon name={done ? "check" : "minus"} size={14} color={tagColors(theme, tone).fg} />
  );
  return <Tag tone={tone} icon={glyph} label={children} />;
}
