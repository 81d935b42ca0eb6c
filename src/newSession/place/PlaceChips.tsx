import { View } from "react-native";
import { projectBranch, projectKind } from "@/data/projects/projectFacts";
import { Chip, Icon, type IconName, Spinner, useLettersWidth, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import { machineIn } from "./devices";
import { KIND_ICONS, whereIcon } from "./placeIcons";
import {
  devicesOpen,
  type NewSessionContext,
  type NewSessionSelection,
  projectIn,
} from "./placementContext";

/** A long name is truncated, so that its icon and the chips after it stay in sight. */
const LONGEST = 220;

export type PickerName = "where" | "project";

export type PlaceChipsProps = {
  ctx: NewSessionContext;
  sel: NewSessionSelection;
  /** Another project was chosen, which is still being made. */
  making: boolean;
  open: PickerName | undefined;
  /** The place can't be changed any more. */
  settled: boolean;
  onToggle: (picker: PickerName) => void;
};

/** Where the session will run, in which project and on which branch. */
export function PlaceChips({ ctx, sel, making, open, settled, onToggle }: PlaceChipsProps) {
  const { t } = useT();
  const inCloud = sel.host === CLOUD_HOST;
  const machine = machineIn(ctx, sel.host);
  const project = making ? undefined : projectIn(ctx, sel.projectId);
  const branch = project && projectBranch(project);
  return (
    <>
      <PlaceChip
        icon={inCloud || machine ? whereIcon(machine) : "desktop"}
        label={inCloud ? t("Cloud computer") : machine?.name || t("Device")}
        open={open === "where"}
        disabled={settled}
        onPress={devicesOpen(ctx) || !inCloud ? () => onToggle("where") : undefined}
      />
      <PlaceChip
        icon={making ? "making" : project ? KIND_ICONS[projectKind(project)] : "bubble"}
        label={making ? t("Creating…") : (project?.name ?? t("No project"))}
        open={open === "project"}
        disabled={settled}
        onPress={() => onToggle("project")}
      />
      {branch ? <PlaceChip icon="branch" label={branch} disabled={settled} /> : null}
    </>
  );
}

type PlaceChipProps = {
  icon: IconName | "making";
  label: string;
  open?: boolean;
  disabled: boolean;
  onPress?: () => void;
};

function PlaceChip({ icon, label, open, disabled, onPress }: PlaceChipProps) {
  const { color } = useTheme();
  const tint = open ? color.onAccent : color.textSecondary;
  const maxWidth = useLettersWidth(LONGEST);
  return (
    <View style={{ maxWidth }}>
      <Chip
        label={label}
        icon={
          icon === "making" ? <Spinner size={14} /> : <Icon name={icon} size={16} color={tint} />
        }
        trailing={onPress ? <Icon name="down" size={16} color={tint} /> : null}
        expanded={onPress && open}
        disabled={disabled}
        onPress={onPress}
      />
    </View>
  );
}
