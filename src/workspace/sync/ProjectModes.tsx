import { useState } from "react";
import type { Project } from "@/core/contract/project";
import type { SyncOverride } from "@/core/contract/sync";
import { ContextMenu, Group, Row } from "@/design";
import { useT } from "@/i18n/useT";
import { overrideKey, type ProjectMode } from "./syncModes";

const PROJECT_MODES: readonly ProjectMode[] = ["auto", "manual", "inherit"];

type ProjectModesProps = {
  projects: readonly Project[];
  /** By project. One that is missing follows the user's mode. */
  modes: ReadonlyMap<string, SyncOverride["mode"]>;
  onChange: (projectId: string, mode: ProjectMode) => void;
};

/** The sync mode of each project, with a menu to change it. */
export function ProjectModes({ projects, modes, onChange }: ProjectModesProps) {
  const { t } = useT();
  const [chosen, setChosen] = useState<Project>();
  return (
    <>
      <Group label={t("Per-project settings")}>
        {projects.map((project) => (
          <Row
            key={project.project_id}
            title={project.name ?? ""}
            value={t(overrideKey(modes.get(project.project_id)))}
            onPress={() => setChosen(project)}
          />
        ))}
      </Group>
      <ContextMenu
        visible={chosen !== undefined}
        title={chosen?.name}
        onClose={() => setChosen(undefined)}
        items={PROJECT_MODES.map((mode) => ({
          label: t(overrideKey(mode)),
          selected: mode === (modes.get(chosen?.project_id ?? "") ?? "inherit"),
          onPress: () => {
            if (chosen) onChange(chosen.project_id, mode);
          },
        }))}
      />
    </>
  );
}
