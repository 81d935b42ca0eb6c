import { useState } from "react";
import type { Machine } from "@/core/contract/machine";
import { ContextMenu, Group, SelectRow } from "@/design";
import { useT } from "@/i18n/useT";

type MachineChoiceProps = {
  machines: readonly Machine[];
  /** The id of the chosen one; the first counts when no machine has it. */
  value: string | undefined;
  onChange: (machineId: string) => void;
};

/** Which machine the page is about, where there are several. */
export function MachineChoice({ machines, value, onChange }: MachineChoiceProps) {
  const { t } = useT();
  const [isOpen, setIsOpen] = useState(false);
  const chosen = machines.find(({ machine_id }) => machine_id === value) ?? machines[0];
  if (machines.length < 2) return null;
  return (
    <>
      <Group>
        <SelectRow label={t("Device")} value={chosen?.name ?? ""} onPress={() => setIsOpen(true)} />
      </Group>
      <ContextMenu
        visible={isOpen}
        title={t("Device")}
        onClose={() => setIsOpen(false)}
        items={machines.map((machine) => ({
          key: machine.machine_id,
          label: machine.name ?? "",
          selected: machine === chosen,
          onPress: () => onChange(machine.machine_id),
        }))}
      />
    </>
  );
}
