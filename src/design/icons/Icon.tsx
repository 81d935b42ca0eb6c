import { memo, useId } from "react";
import { useTheme } from "../theme/useTheme";
import { type IconName, iconXml } from "./iconSets";
import { SvgIcon } from "./SvgIcon";

export type IconProps = { name?: IconName; size?: number; color?: string | null };

/** A named glyph or mark. An unknown name draws nothing and takes no space. */
export const Icon = memo(function Icon({ name, size = 20, color }: IconProps) {
  const theme = useTheme();
  const id = useId();
  const xml = name ? iconXml(name) : null;
  if (!xml) return null;
  return <SvgIcon xml={withIds(xml, id)} size={size} color={color ?? theme.color.textSecondary} />;
});

/**
 * In the browser ids belong to the whole page. Were they shared, a drawing would take its gradients
 * from the same one in a hidden screen, where they draw nothing.
 */
const withIds = (xml: string, prefix: string) =>
  xml.replace(/ id="|url\(#/g, (before) => before + prefix);
