/*
 * Shows the sync page: a warning for each project with open conflicts, links to related pages, the
 * options, and a row with the state of each project. One load feeds all of it, and the same reload
 * serves focus, user events, reconnection, pulling down, the error page and the options. Conflicts
 * and folders are turned into counts and states by projectSync.ts, while this component keeps no
 * derived state of its own. Without data it renders only the load page.
 */
import { View } from "react-native";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useLoad } from "@/common/load/useLoad";
import { useReconnected } from "@/common/load/useReconnected";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useUserEvent } from "@/common/load/useUserEvent";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { LoadPage } from "@/common/views/LoadPage";
import { orderProjects } from "@/data/projects/projectList";
import { Group, LiveDot, Mono, Row, RowIcon, Screen } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ProjectSyncRow } from "./ProjectSyncRow";
import { conflictProjects, projectSync } from "./projectSync";
import { SyncOptions } from "./SyncOptions";
import { loadSync } from "./syncData";

/**
 * The user events after which the page data is out of date. Being a constant outside the
 * component, the list keeps its identity between renders.
 */
const CHANGES = ["sync.settings_changed", "sync.conflict", "sync.conflict_resolved"];

/** How the folders on the user's computers are kept in sync with the cloud. */
export function SyncScreen() {
  const { api } = useServices();
  const { t, tf } = useT();
  const navigation = useNavigation();
  // One clock for the whole page: projectSync and the rows get the same value, so that their
  // relative times agree.
  const now = useNow(MINUTE);
  // The set from here goes to SyncOptions, which uses it to put saved settings into the data
  // without a full load.
  const { data, error, reload, set } = useLoad(() => loadSync(api));
  useModalHeader();
  useReloadOnFocus(reload);
  useUserEvent(CHANGES, reload);
  // Events that are sent during an outage may never arrive, so a conflict raised meanwhile is
  // found by loading again.
  useReconnected(reload);

  // Has to stay below the hooks, since React needs them called in the same order on each render.
  // An error matters only while there is no data; once there is some, the page goes on showing it.
  if (!data) return <LoadPage error={error} reload={reload} />;
  const { folders, conflicts } = data;
  // Only the order for display; the lookup of names below takes the unordered list, as order means
  // nothing to it.
  const projects = orderProjects(data.projects);
  // A conflict may belong to a project that isn't in this list or has an empty name; its title
  // then says "this project".
  const names = new Map(data.projects.map(({ project_id, name }) => [project_id, name]));

  return (
    <Screen grouped refreshControl={<PullToRefresh onRefresh={reload} />}>
      {conflictProjects(conflicts).map(({ projectId, n }) => (
        <Group key={projectId}>
          <Row
            icon={<RowIcon name="warn" />}
            tone="warning"
            title={tf(
              counted(n, textKey("{n} conflict in {name}"), textKey("{n} conflicts in {name}")),
              {
                n,
                name: names.get(projectId) || t("this project"),
              },
            )}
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
      <SyncOptions data={data} set={set} reload={reload} />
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
    </Screen>
  );
}
