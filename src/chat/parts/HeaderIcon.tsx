import { Icon, IconButton, type IconName, pick, useSpec, useTheme } from "@/design";

export type HeaderIconProps = {
  icon: IconName;
  label: string;
  onPress?: () => void;
  tone?: "accent" | "muted";
  /** What waits behind the button. */
  badge?: string;
  navBar?: boolean;
};

/** A glyph to press in a header. */
export function HeaderIcon({ icon, tone, navBar = true, ...props }: HeaderIconProps) {
  const { color } = useTheme();
  const size = pick(useSpec("icon-button")).parts.icon?.icon?.size;
  const tones = { accent: color.accentText, muted: color.textTertiary };
  return (
    <IconButton
      {...props}
      navBar={navBar}
      icon={<Icon name={icon} size={size} color={tone ? tones[tone] : color.textHeading} />}
    />
  );
}
