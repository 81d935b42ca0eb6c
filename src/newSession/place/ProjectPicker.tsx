import { Fragment, useState } from "react";
import { projectKind, projectSub } from "@/data/projects/projectFacts";
import { PickerCard, PickerLabel, PickerRow } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { folderBlockText } from "./blockTexts";
import { GithubStep, type GithubStepProps } from "./GithubStep";
import type { PickerFrame } from "./pickerFrame";
import { KIND_ICONS } from "./placeIcons";
import type { FolderOption } from "./placementOptions";

export type ProjectPickerProps = PickerFrame &
  Omit<GithubStepProps, "onBack" | "onPick"> & {
    options: readonly FolderOption[];
    /** Null for no project. */
    onPick: (projectId: string | null) => void;
    onEmpty: () => void;
  };

const SECTIONS = [
  { kind: "github", label: textKey("GitHub repositories") },
  { kind: "cloud", label: textKey("On the cloud computer") },
  { kind: "local", label: textKey("Local folders") },
] as const;

/** The projects by kind, and two ways to a new one. */
export function ProjectPicker({ width, maxHeight, options, onEmpty, ...step }: ProjectPickerProps) {
  const { projects, selected, onPick } = step;
  const { t } = useT();
  const [importing, setImporting] = useState(false);

  // A card for each step, so that each begins at its top.
  if (importing) {
    return (
      <PickerCard key="github" variant="project" width={width} maxHeight={maxHeight}>
        <GithubStep {...step} onBack={() => setImporting(false)} />
      </PickerCard>
    );
  }
  const offered = projects.flatMap((project) => {
    const option = options.find(({ projectId }) => projectId === project.project_id);
    return option ? [{ project, ...option }] : [];
  });
  return (
    <PickerCard key="list" variant="project" width={width} maxHeight={maxHeight}>
      <PickerRow
        icon="bubble"
        title={t("No project")}
        sub={t("Just chat — no repository or files")}
        selected={selected === null}
        onPress={() => onPick(null)}
      />
      {SECTIONS.map(({ kind, label }) => {
        const rows = offered.filter(({ project }) => projectKind(project) === kind);
        return rows.length === 0 ? null : (
          <Fragment key={kind}>
            <PickerLabel>{t(label)}</PickerLabel>
            {rows.map(({ project, projectId, reason, offline, disabled }) => (
              <PickerRow
                key={projectId}
                icon={KIND_ICONS[kind]}
                title={project.name}
                sub={
                  reason
                    ? folderBlockText(reason, t)
                    : offline
                      ? t("Device offline")
                      : projectSub(project)
                }
                subLines={reason ? 2 : 1}
                selected={projectId === selected}
                disabled={disabled}
                onPress={() => onPick(projectId)}
              />
            ))}
          </Fragment>
        );
      })}
      <PickerLabel>{t("New project")}</PickerLabel>
      <PickerRow
        icon="github"
        title={t("Import from GitHub")}
        sub={t("Clone a repository to the cloud computer")}
        chevron
        onPress={() => setImporting(true)}
      />
      <PickerRow
        icon="plus"
        iconTone="accent"
        title={t("Start empty")}
        sub={t("A blank project on the cloud computer")}
        onPress={onEmpty}
      />
    </PickerCard>
  );
}
