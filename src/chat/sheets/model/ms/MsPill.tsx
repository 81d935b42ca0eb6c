import { Icon, Tag, tagColors, useTheme } from "@/design";

/** A word beside the title of an option. */
export function MsPill({ label, tone }: { label: string; tone?: "warn" | "badge" }) {
  const { fg } = tagColors(useTheme(), "warn");
  if (tone !== "warn") return <Tag label={label} tone={tone === "badge" ? "accent" : "neutral"} />;
  return (
    <Tag label={label} tone="warn" icon={<Icon name="warn-triangle" size={12} color={fg} />} />
  );
}
