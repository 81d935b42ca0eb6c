import { useState } from "react";
import { View } from "react-native";
import { useNow } from "@/common/format/useNow";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useForeground } from "@/common/load/useForeground";
import { useLoad } from "@/common/load/useLoad";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useReconnected } from "@/common/load/useReconnected";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useUserEvent } from "@/common/load/useUserEvent";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageState } from "@/common/views/PageState";
import type { Project } from "@/core/contract/project";
import { orderProjects } from "@/data/projects/projectList";
import {
  ContextMenu,
  Group,
  Inset,
  LiveDot,
  Mono,
  Row,
  RowIcon,
  Screen,
  SegmentedControl,
  Switch,
  showToast,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ProjectSyncRow } from "./ProjectSyncRow";
import { conflictProjects, projectSync } from "./projectSync";
import { loadSync } from "./syncData";
import { allPaused, pausableFolders, pauseAll } from "./syncFolders";
import { modeFooterKey, overrideKey, type ProjectMode, type UserMode, userMode } from "./syncModes";

const CHANGES = ["sync.settings_changed", "sync.conflict", "sync.conflict_resolved"];
const PROJECT_MODES: readonly ProjectMode[] = ["auto", "manual", "inherit"];

/** How the folders on the user's computers are kept in sync with the cloud. */
export function SyncScreen() {
  const { api } = useServices();
  const { t, tf, errText } = useT();
  const navigation = useNavigation();
  const now = useNow(60_000);
  const { data, error, reload, set } = useLoad(() => loadSync(api));
  const { run: togglePause, underWay: pausing } = useOneAtATime(async (pause: boolean) => {
    const done = pause ? t("Sync paused") : t("Sync resumed");
    const held = data?.folders ?? [];
    try {
      await pauseAll(api, held, pause);
      showToast(done);
    } catch (failure) {
      showToast(errText(failure));
    }
    // Also after a failure: some folders may have changed before it.
    await reload();
  });
  const [overridesOpen, setOverridesOpen] = useState(false);
  const [menuProject, setMenuProject] = useState<Project>();
  useModalHeader();
  useReloadOnFocus(reload);
  useForeground(reload);
  useUserEvent(CHANGES, reload);
  useReconnected(reload);

  if (!data && error)
    return <PageState grouped state="error" icon error={error} onRetry={reload} />;
  if (!data) return <PageState grouped state="loading" />;
  const { settings, folders, conflicts, overrides } = data;
  const projects = orderProjects(data.projects);
  const names = new Map(data.projects.map(({ project_id, name }) => [project_id, name]));
  const mode = userMode(settings.mode);
  const paused = allPaused(folders);
  const pausable = pausableFolders(folders).length > 0;
  const ownModes = new Map(
    overrides.flatMap(({ scope, scope_id, mode: own }) =>
      scope === "project" && scope_id ? [[scope_id, own] as const] : [],
    ),
  );

  const setMode = async (chosen: UserMode) => {
    const show = (next: typeof settings) => set((held) => held && { ...held, settings: next });
    show({ ...settings, mode: chosen });
    try {
      show(await api.call("sync.PutSyncSettings", { mode: chosen }));
    } catch (failure) {
      show(settings);
      showToast(errText(failure));
    }
  };
  const setProjectMode = async (project_id: string, chosen: ProjectMode) => {
    try {
      await api.call("sync.PutSyncSettings", { project_id, mode: chosen });
      await reload();
    } catch (failure) {
      showToast(errText(failure));
    }
  };
  const pauseNote = pausable
    ? paused && t("Changes catch up when you resume")
    : t("No folders are syncing yet");

  return (
    <Screen grouped refreshControl={<PullToRefresh onRefresh={reload} />}>
      {conflictProjects(conflicts).map(({ projectId, n }) => (
        <Group key={projectId}>
          <Row
            icon={<RowIcon name="warn" />}
            tone="warning"
            title={tf("{n} conflicts in {name}", {
              n,
              name: names.get(projectId) || t("this project"),
            })}
            wraps
            sub={t("Sync is paused for this project until you choose")}
            onPress={() => navigation.navigate("Conflict", { projectId })}
          />
        </Group>
      ))}
      <Group>
        <Row
          icon={<RowIcon name="desktop" />}
          title={t("All devices")}
          onPress={() => navigation.navigate("WorkspaceFeature", { featureId: "machines" })}
        />
        <Row
          icon={<RowIcon name="refresh" />}
          title={t("Rediscover projects")}
          onPress={() => navigation.navigate("WorkspaceFeature", { featureId: "rediscover" })}
        />
      </Group>
      <Group
        label={t("This device")}
        footer={t(
          "This phone doesn’t keep project files. It sees your computers’ files through the cloud.",
        )}
      >
        <Row
          icon={<RowIcon name="phone" />}
          title={t("This phone")}
          sub={t("View only · doesn’t sync")}
          trailing={
            <View style={{ flexDirection: "row", alignItems: "center", gap: 6 }}>
              <LiveDot />
              <Mono>{t("online")}</Mono>
            </View>
          }
        />
      </Group>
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
            onChange={(chosen) => void setMode(chosen)}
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
        <Group label={t("Per-project settings")}>
          {projects.map((project) => (
            <Row
              key={project.project_id}
              title={project.name ?? ""}
              value={t(overrideKey(ownModes.get(project.project_id)))}
              onPress={() => setMenuProject(project)}
            />
          ))}
        </Group>
      ) : null}
      {projects.length > 0 ? (
        <Group label={t("Projects")}>
          {projects.map((project) => (
            <ProjectSyncRow
              key={project.project_id}
              project={project}
              state={projectSync(project, folders, conflicts, now)}
              now={now}
            />
          ))}
        </Group>
      ) : null}
      <ContextMenu
        visible={menuProject !== undefined}
        title={menuProject?.name}
        onClose={() => setMenuProject(undefined)}
        items={PROJECT_MODES.map((each) => ({
          label: t(overrideKey(each)),
          icon:
            each === (ownModes.get(menuProject?.project_id ?? "") ?? "inherit")
              ? "check"
              : undefined,
          onPress: () => {
            if (menuProject) void setProjectMode(menuProject.project_id, each);
          },
        }))}
      />
    </Screen>
  );
}
