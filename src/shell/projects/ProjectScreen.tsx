import { useEffect, useLayoutEffect } from "react";
import { ScrollView, Text } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageState } from "@/common/views/PageState";
import { isNotFound } from "@/core/api/errors";
import type { Project } from "@/core/contract/project";
import { useFeedState, useSessionItems, useShellFeed } from "@/data/feed/useShellFeed";
import { isLocalOnly } from "@/data/projects/projectFacts";
import { projectSessions } from "@/data/projects/projectList";
import { useIsBeingMade } from "@/data/projects/useNewProjects";
import { Caption, Group, IconButton, Inset, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { BarIcon } from "../BarIcon";
import { EmptyNote } from "../sessions/EmptyNote";
import { SessionLines } from "../sessions/SessionLines";
import { CommitsGroup, FeaturesGroup, FilesGroup, useProjectContents } from "./ProjectContents";

const SESSIONS = 50;

/** One project: its sessions, and what is in it. */
export function ProjectScreen({ route }: ScreenProps<"Project">) {
  const { projectId } = route.params;
  const { t, errText } = useT();
  const navigation = useNavigation();
  const feed = useShellFeed();
  const { projects, error, loading, loaded } = useFeedState(feed, (state) => state);
  const project = listedProject(projects, projectId);
  const name = project?.name;
  useLayoutEffect(() => {
    // It may have been deleted on another device while it was open here.
    if (name === undefined) return navigation.setOptions({ headerRight: undefined });
    navigation.setOptions({
      title: name,
      headerTitle: name,
      headerRight: () => (
        <IconButton
          icon={<BarIcon name="compose" />}
          label={t("New session")}
          onPress={() => navigation.navigate("NewSession", { projectId })}
        />
      ),
    });
  }, [navigation, projectId, name, t]);
  useLayoutEffect(() => {
    // It may be newer than the feed.
    if (!listedProject(feed.store.getState().projects, projectId)) void feed.refresh();
  }, [feed, projectId]);

  if (project) return <ListedProject project={project} />;
  if (!loaded || loading) return <PageState state="loading" />;
  if (error !== undefined) {
    return <PageState state="error" error={errText(error)} onRetry={feed.refresh} icon />;
  }
  return (
    <PageState
      state="empty"
      icon
      title={t("Project not found")}
      empty={t("It may have been deleted.")}
    />
  );
}

function listedProject(
  projects: readonly Project[] | undefined,
  projectId: string,
): Project | undefined {
  return projects?.find(({ project_id, state }) => project_id === projectId && state !== "deleted");
}

function ListedProject({ project }: { project: Project }) {
  const { project_id } = project;
  const { color } = useTheme();
  const { t } = useT();
  const { bottom } = useSafeAreaInsets();
  const feed = useShellFeed();
  const sessions = useLoadFor(project_id, async (asked) => {
    const page = { limit: SESSIONS };
    const reply = await feed.services.api.call("session.ListRecentSessions", {
      project_id: asked,
      page,
    });
    feed.putFetched(reply.sessions ?? []);
  });
  const isMaking = useIsBeingMade(project_id);
  const isElsewhere = isLocalOnly(project);
  const { commits, files } = useProjectContents(isElsewhere || isMaking ? undefined : project_id);
  const isGone = [sessions, commits, files].some(({ error }) => isNotFound(error));
  useEffect(() => {
    if (isGone) void feed.refreshProjects();
  }, [feed, isGone]);
  const reload = () => Promise.all([sessions.reload(), commits.reload(), files.reload()]);
  useReloadOnFocus(reload);

  return (
    <ScrollView
      refreshControl={<PullToRefresh onRefresh={() => Promise.all([feed.refresh(), reload()])} />}
      contentInsetAdjustmentBehavior="automatic"
      style={{ backgroundColor: color.canvas }}
      contentContainerStyle={{ paddingBottom: bottom + 24 }}
    >
      <SessionsGroup projectId={project_id} />
      {isElsewhere ? (
        <Inset top>
          <Caption tone="secondary">
            {t("This project is only on your computer. Its commits and files show up there.")}
          </Caption>
        </Inset>
      ) : (
        <>
          <CommitsGroup project={project} load={commits} />
          <FeaturesGroup projectId={project_id} />
          <FilesGroup projectId={project_id} load={files} />
        </>
      )}
    </ScrollView>
  );
}

function SessionsGroup({ projectId }: { projectId: string }) {
  const { color } = useTheme();
  const { t } = useT();
  const { pageX } = useMetrics();
  const navigation = useNavigation();
  const items = projectSessions(useSessionItems(), projectId);
  return (
    <Group
      variant="plain"
      label={
        <Text>
          {t("Sessions")} <Text style={{ color: color.textTertiary }}>{items.length}</Text>
        </Text>
      }
    >
      {items.length === 0 ? (
        <EmptyNote text={t("No sessions in this project yet.")} />
      ) : (
        <SessionLines
          items={items}
          onOpen={({ session: { session_id: sessionId, title } }) =>
            navigation.navigate("Chat", { sessionId, title })
          }
          gutter={pageX}
        />
      )}
    </Group>
  );
}
