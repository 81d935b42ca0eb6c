/*
 * Draws the choice of host as a card with the cloud computer first and the given devices after it.
 * The devices set which rows may appear and in what order, while the options, matched by host,
 * decide whether a row is offered, can be pressed or carries a reason. A press only reports the
 * host through onPick; the selection itself stays with the caller.
 */
import type { Machine } from "@/core/contract/machine";
import { osLabel } from "@/data/account/machines";
import { PickerCard, PickerRow } from "@/design";
import { useT } from "@/i18n/useT";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import { hostBlockText } from "./blockTexts";
import type { PickerFrame } from "./pickerFrame";
import { whereIcon } from "./placeIcons";
import type { HostOption } from "./placementOptions";

export type WherePickerProps = PickerFrame & {
  options: readonly HostOption[];
  devices: readonly Machine[];
  selected: string;
  onPick: (host: string) => void;
};

/**
 * The cloud computer and the user's devices. One that can't take the session shows the reason
 * beneath it.
 */
export function WherePicker({ options, devices, selected, onPick, ...frame }: WherePickerProps) {
  const { t } = useT();
  const row = (host: string, title: string, sub?: string, machine?: Machine) => {
    const option = options.find((offered) => offered.host === host);
    // A device without an option gets no row at all, not a disabled one. A reason replaces the
    // usual subtitle even on a row that can still be pressed.
    return option ? (
      <PickerRow
        key={host}
        icon={whereIcon(machine)}
        title={title}
        sub={option.reason ? hostBlockText(option.reason, t) : sub}
        subLines={2}
        selected={host === selected}
        disabled={option.disabled}
        onPress={() => onPick(host)}
      />
    ) : null;
  };
  return (
    <PickerCard {...frame}>
      {row(CLOUD_HOST, t("Cloud computer"), t("Cloud workspace"))}
      {devices.map((device) =>
        row(
          device.machine_id,
          device.name || t("Device"),
          osLabel(device) || device.platform,
          device,
        ),
      )}
    </PickerCard>
  );
}
