/*
 * Lets the user switch the sync mode, give single projects their own mode, and pause or resume the
 * folders. Nearly all it shows is derived from the loaded page data on each render; its own state
 * is whether the project list is open, plus the choice that useChoice holds. Changes come back in
 * two ways: a saved mode is written into the page data through set, while pausing and a project's
 * mode end in a reload. The caller must therefore pass the set and reload that belong to the same
 * data.
 */
import { useState } from "react";
import { useAction } from "@/common/load/useAction";
import { useChoice } from "@/common/load/useChoice";
import type { Load } from "@/common/load/useLoad";
import { orderProjects } from "@/data/projects/projectList";
import { Group, Inset, Row, SegmentedControl, Switch, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ProjectModes } from "./ProjectModes";
import type { SyncPageData } from "./syncData";
import { allPaused, pausableFolders, pauseAll } from "./syncFolders";
import { modeFooterKey, type ProjectMode, type UserMode, userMode } from "./syncModes";

type SyncOptionsProps = Pick<Load<SyncPageData>, "set" | "reload"> & { data: SyncPageData };

/** What the user can choose about sync: its mode, for each project too, and a pause. */
export function SyncOptions({ data, set, reload }: SyncOptionsProps) {
  const { api } = useServices();
  const { t, errText } = useT();
  const { settings, folders, overrides } = data;
  const [overridesOpen, setOverridesOpen] = useState(false);
  // Stays false when no folder can be paused, so the switch is then off as well as disabled.
  const paused = allPaused(folders);
  const pausable = pausableFolders(folders).length > 0;
  // Only overrides of scope "project" with an id get in; flatMap drops the others by returning an
  // empty list. The size of this map is the number shown beside "Per-project settings", so other
  // scopes would inflate it.
  const ownModes = new Map(
    overrides.flatMap(({ scope, scope_id, mode: own }) =>
      scope === "project" && scope_id ? [[scope_id, own] as const] : [],
    ),
  );

  const { run: togglePause, underWay: pausing } = useAction(
    async (pause: boolean) => {
      // A failure throws past the toast, so success is announced only once all requests went
      // through.
      await pauseAll(api, folders, pause);
      showToast(pause ? t("Sync paused") : t("Sync resumed"));
    },
    // Some folders may have changed before one failed.
    { after: reload },
  );
  const { choice, choose } = useChoice(async (chosen: UserMode) => {
    try {
      const saved = await api.call("sync.PutSyncSettings", { mode: chosen });
      // The updater leaves missing data missing, and replaces the settings alone, so that folders
      // and projects loaded meanwhile are kept.
      set((held) => held && { ...held, settings: saved });
    } catch (failure) {
      showToast(errText(failure));
      // Maybe it was saved, and only the reply was lost.
      await reload();
    }
  });
  // A choice still held wins over the stored mode, so the control doesn't jump back while saving.
  const mode = choice ?? userMode(settings.mode);
  const setProjectMode = async (project_id: string, chosen: ProjectMode) => {
    try {
      await api.call("sync.PutSyncSettings", { project_id, mode: chosen });
    } catch (failure) {
      showToast(errText(failure));
    }
    // Runs after success and failure alike: the modes shown come from the loaded overrides, and
    // nothing here changes those directly.
    await reload();
  };
  // Has three outcomes: a hint when paused, a notice when nothing can be paused, and false
  // otherwise, which becomes no subtitle below.
  const pauseNote = pausable
    ? paused && t("Changes catch up when you resume")
    : t("No folders are syncing yet");

  return (
    <>
      <Group label={t("Sync mode")} footer={t(modeFooterKey(mode))}>
        <Inset style={{ paddingVertical: 12 }}>
          <SegmentedControl
            label={t("Sync mode")}
            items={[
              { value: "auto", label: t("Auto") },
              { value: "manual", label: t("Manual") },
              { value: "custom", label: t("Custom") },
            ]}
            value={mode}
            onChange={choose}
          />
        </Inset>
      </Group>
      <Group>
        {mode === "custom" ? (
          <Row
            title={t("Per-project settings")}
            value={ownModes.size > 0 ? String(ownModes.size) : undefined}
            onPress={() => setOverridesOpen(!overridesOpen)}
          />
        ) : null}
        <Row
          title={t("Pause sync")}
          sub={pauseNote || undefined}
          trailing={
            <Switch
              label={t("Pause sync")}
              value={paused}
              disabled={!pausable || pausing}
              onValueChange={togglePause}
            />
          }
        />
        <Row title={t("Never synced")} value=".env · node_modules" monoValue wraps />
      </Group>
      {mode === "custom" && overridesOpen ? (
        <ProjectModes
          projects={orderProjects(data.projects)}
          modes={ownModes}
          onChange={(projectId, chosen) => void setProjectMode(projectId, chosen)}
        />
      ) : null}
    </>
  );
}
