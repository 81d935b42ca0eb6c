import { Chip, Icon, useTheme, vendorMark } from "@/design";
import { useT } from "@/i18n/useT";
import { composeChipLabels } from "./model/chipLabels";
import { PermissionChip } from "./PermissionChip";
import type { SheetPlan } from "./sheetPlan";

export type FooterChipsProps = {
  plan: Pick<SheetPlan, "request" | "vendor">;
  /** Permissions and model can't be changed any more. */
  settled: boolean;
  onAttach: () => void;
  onPermission: () => void;
  onModel: () => void;
};

const GLYPH = 18;

/** What goes along with the message, what the agent may do unasked, and which model it is. */
export function FooterChips({ plan: { request, vendor }, ...props }: FooterChipsProps) {
  const { color } = useTheme();
  const { t } = useT();
  const { permission_mode: permission, model, reasoning_effort: effort } = request;
  const labels = composeChipLabels({ permission, model, effort }, t);
  return (
    <>
      <Chip
        free="left"
        accessibilityLabel={labels.attach}
        icon={<Icon name="plus" size={GLYPH} color={color.textSecondary} />}
        onPress={props.onAttach}
      />
      <PermissionChip
        mode={permission}
        iconSize={GLYPH}
        label={labels.permission}
        disabled={props.settled}
        onPress={props.onPermission}
      />
      <Chip
        free="right"
        accessibilityLabel={labels.model}
        icon={
          <Icon name={vendorMark(vendor) ?? "gauge"} size={GLYPH} color={color.textSecondary} />
        }
        disabled={props.settled}
        onPress={props.onModel}
      />
    </>
  );
}
