import { Icon, type IconName, pick, useSpec, useTheme } from "@/design";

/** The glyph of a round button in the bar at the top. */
export function BarIcon({ name }: { name: IconName }) {
  const { color, resolve } = useTheme();
  const icon = pick(useSpec("icon-button")).parts.icon?.icon;
  return (
    <Icon name={name} size={icon?.size ?? 20} color={resolve(icon?.color) ?? color.textPrimary} />
  );
}
