import { memo } from "react";
import { useTheme } from "../theme/useTheme";
import { type IconName, iconXml } from "./iconSets";
import { SvgIcon } from "./SvgIcon";

export type IconProps = { name?: IconName; size?: number; color?: string | null };

/** A named glyph or mark. An unknown name draws nothing and takes no space. */
export const Icon = memo(function Icon({ name, size = 20, color }: IconProps) {
  const theme = useTheme();
  const xml = name ? iconXml(name) : null;
  if (!xml) return null;
  return <SvgIcon xml={xml} size={size} color={color ?? theme.color.textSecondary} />;
});
