import type { PermissionMode } from "@/core/contract/values/sessions";
import { Chip, Icon, useTheme } from "@/design";
import { permissionChip } from "./model/chipLabels";

export type PermissionChipProps = {
  mode: PermissionMode | undefined;
  iconSize: number;
  /** Read out, never shown. */
  label: string;
  disabled?: boolean;
  onPress: () => void;
};

/** What the agent may do unasked; in the colours of a warning when that is everything. */
export function PermissionChip({ mode, iconSize, label, disabled, onPress }: PermissionChipProps) {
  const { color } = useTheme();
  const { icon, warning } = permissionChip(mode);
  return (
    <Chip
      accessibilityLabel={label}
      background={warning ? color.permissionWarningBg : undefined}
      icon={
        <Icon
          name={icon}
          size={iconSize}
          color={warning ? color.permissionWarning : color.textSecondary}
        />
      }
      disabled={disabled}
      onPress={onPress}
    />
  );
}
