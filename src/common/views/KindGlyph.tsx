import { Icon, type IconName, useTheme } from "@/design";

/** At the start of a row: which kind of thing it is. */
export function KindGlyph({ name, color }: { name: IconName; color?: string }) {
  const theme = useTheme();
  return <Icon name={name} size={18} color={color ?? theme.color.textPrimary} />;
}
