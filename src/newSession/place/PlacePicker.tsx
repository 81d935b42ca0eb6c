import { useNavigation } from "@/common/navigation/useNavigation";
import type { ProjectInTheMaking, useProjectCreate } from "@/data/projects/useProjectCreate";
import { useBack } from "@/design";
import { whereDevices } from "./devices";
import type { PickerName } from "./PlaceChips";
import { ProjectPicker } from "./ProjectPicker";
import type { PickerFrame } from "./pickerFrame";
import type { NewSessionContext, NewSessionSelection } from "./placementContext";
import { newSessionFolderOptions, newSessionHostOptions } from "./placementOptions";
import { WherePicker } from "./WherePicker";

export type PlacePickerProps = {
  name: PickerName;
  frame: PickerFrame;
  ctx: NewSessionContext;
  sel: NewSessionSelection;
  create: Pick<ReturnType<typeof useProjectCreate>, "startEmpty" | "fromRepo">;
  onHost: (host: string) => void;
  onProject: (projectId: string | null) => void;
  onNewProject: (making: ProjectInTheMaking) => void;
  onClose: () => void;
};

/** The picker that is open. Whatever is chosen in it closes it. */
export function PlacePicker({ name, frame, ctx, sel, create, ...props }: PlacePickerProps) {
  const { onHost, onProject, onNewProject, onClose } = props;
  const navigation = useNavigation();
  useBack(() => {
    onClose();
    return true;
  });
  const closing =
    <Args extends unknown[]>(then: (...args: Args) => void) =>
    (...args: Args) => {
      onClose();
      then(...args);
    };
  return name === "where" ? (
    <WherePicker
      {...frame}
      options={newSessionHostOptions(ctx, sel.projectId)}
      devices={whereDevices(ctx.machines ?? [], sel.host)}
      selected={sel.host}
      onPick={closing(onHost)}
    />
  ) : (
    <ProjectPicker
      {...frame}
      projects={ctx.projects ?? []}
      options={newSessionFolderOptions(ctx)}
      selected={sel.projectId}
      onPick={closing(onProject)}
      onEmpty={closing(() => create.startEmpty(onNewProject))}
      fromRepo={(...repo) => {
        const making = create.fromRepo(...repo);
        onNewProject(making);
        return making;
      }}
      onImported={onClose}
      onConnect={closing(() => navigation.navigate("Connectors"))}
    />
  );
}
