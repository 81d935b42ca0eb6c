import { memo, useLayoutEffect } from "react";
import { StyleSheet } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageList } from "@/common/views/PageList";
import { PageState } from "@/common/views/PageState";
import { useFeedState, useSessionItems, useShellFeed } from "@/data/feed/useShellFeed";
import { type ProjectRow, projectListRows } from "@/data/projects/projectList";
import { Icon, IconButton, Row, RowIcon, StateView, Tag, tagColors, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { BarIcon } from "../BarIcon";

/** All projects of the user's. */
export function ProjectsScreen() {
  const { color } = useTheme();
  const { t, errText } = useT();
  const { bottom } = useSafeAreaInsets();
  const navigation = useNavigation();
  const feed = useShellFeed();
  const { projects, error, loading } = useFeedState(feed, (state) => state);
  const items = useSessionItems();
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => (
        <IconButton
          icon={<BarIcon name="plus" />}
          label={t("New project")}
          onPress={() => navigation.navigate("NewProject")}
        />
      ),
    });
  }, [navigation, t]);

  if (!projects) {
    return error === undefined || loading ? (
      <PageState state="loading" />
    ) : (
      <PageState state="error" error={errText(error)} onRetry={feed.refresh} icon />
    );
  }
  return (
    <PageList
      data={projectListRows(projects, items)}
      keyExtractor={({ project }) => project.project_id}
      renderItem={({ item }) => <ListedProject {...item} />}
      ListEmptyComponent={<NoProjects />}
      refreshControl={<PullToRefresh onRefresh={feed.refresh} />}
      contentInsetAdjustmentBehavior="automatic"
      style={{ backgroundColor: color.canvas }}
      contentContainerStyle={[styles.list, { paddingBottom: bottom + 16 }]}
    />
  );
}

const ListedProject = memo(function ListedProject({ project, ...row }: ProjectRow) {
  const theme = useTheme();
  const navigation = useNavigation();
  const { t } = useT();
  return (
    <Row
      variant="plain"
      icon={<RowIcon name={row.icon} />}
      title={project.name}
      sub={row.sub}
      subMono
      subLines={1}
      value={row.sessions === undefined ? undefined : String(row.sessions)}
      monoValue
      trailing={
        row.localOnly ? (
          <Tag
            tone="warn"
            label={t("local only")}
            icon={<Icon name="cloudOff" size={13} color={tagColors(theme, "warn").fg} />}
          />
        ) : undefined
      }
      chevron
      onPress={() => navigation.navigate("Project", { projectId: project.project_id })}
    />
  );
});

function NoProjects() {
  const { t } = useT();
  return (
    <StateView
      state="empty"
      icon="folder"
      title={t("No projects yet")}
      empty={t("Import a GitHub repository or start an empty project on the cloud computer.")}
    />
  );
}

const styles = StyleSheet.create({ list: { flexGrow: 1, paddingTop: 8 } });
