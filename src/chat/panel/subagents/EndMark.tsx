import { Icon, useTheme } from "@/design";

/** How a sub-agent or one of its steps has ended: a warning, or a quiet check. */
export function EndMark({ failed }: { failed: boolean }) {
  const { color } = useTheme();
  const look = failed
    ? ({ name: "warn", color: color.warningText } as const)
    : ({ name: "check", color: color.textTertiary } as const);
  return <Icon {...look} size={16} />;
}
