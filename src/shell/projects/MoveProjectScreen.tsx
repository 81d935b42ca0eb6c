import { useState } from "react";
import { View } from "react-native";
import { useStore } from "zustand";
import { useAction } from "@/common/load/useAction";
import { useLatest } from "@/common/load/useLatest";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SheetList } from "@/common/views/SheetList";
import { SheetPage } from "@/common/views/SheetPage";
import { SheetSearch } from "@/common/views/SheetSearch";
import type { Project } from "@/core/contract/project";
import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { projectSub } from "@/data/projects/projectFacts";
import { filterProjects, movableProjects } from "@/data/projects/projectList";
import { useNewProjects } from "@/data/projects/useNewProjects";
import {
  BADGE_TILES,
  Button,
  Caption,
  confirmAlert,
  Group,
  Icon,
  IconBadge,
  Inset,
  Row,
  Spinner,
  StateView,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { canMoveToProject } from "../sessions/canMoveToProject";
import { EmptyNote } from "../sessions/EmptyNote";

/** Moves a session that stands alone into a project. */
export function MoveProjectScreen({ route }: ScreenProps<"MoveProject">) {
  const { t } = useT();
  const navigation = useNavigation();
  const { moving, movedTo, refused, choose } = useMove(route.params.sessionId);
  return (
    <SheetPage title={t("Move to project")} onClose={navigation.goBack}>
      {movedTo === undefined ? (
        <Targets moving={moving} refused={refused} onChoose={choose} />
      ) : (
        <Moved name={movedTo} onDone={navigation.goBack} />
      )}
    </SheetPage>
  );
}

function useMove(sessionId: string) {
  const { t, tf } = useT();
  const { api, stores } = useServices();
  const feed = useShellFeed();
  const session = useStore(stores.sessions, ({ byId }) => byId[sessionId]);
  const refused = !session || !canMoveToProject(session);
  const refusedNow = useLatest(refused);
  /** The project that it is being moved to. */
  const [moving, setMoving] = useState<string>();
  /** The name of the project in which it is now. */
  const [movedTo, setMovedTo] = useState<string>();

  const move = async ({ project_id, name }: Project) => {
    const sure = await confirmAlert({
      title: tf("Move to {name}?", { name }),
      message: t(
        "Later messages run in this project. Files in the temporary working folder are not brought along. This can’t be undone.",
      ),
      confirm: t("Move"),
    });
    // It may have begun to work since the question came up.
    if (!sure || refusedNow.current) return;
    setMoving(project_id);
    const params = { session_id: sessionId, project_id };
    feed.putFetched([await api.call("session.MoveToProject", params)]);
    void feed.refresh();
    setMovedTo(name);
  };
  const { run } = useAction(move, { after: () => setMoving(undefined) });
  return { moving, movedTo, refused, choose: run };
}

type TargetsProps = {
  moving?: string;
  refused: boolean;
  onChoose: (project: Project) => void;
};

function Targets({ moving, refused, onChoose }: TargetsProps) {
  const { t } = useT();
  const { gap } = useMetrics();
  const [query, setQuery] = useState("");
  const feed = useShellFeed();
  const projects = useFeedState(feed, (state) => state.projects);
  useNewProjects(projects ?? []);
  const tile = BADGE_TILES.moveProject;
  const found = filterProjects(movableProjects(projects ?? []), query);
  return (
    <>
      <SheetSearch
        value={query}
        onChangeText={setQuery}
        placeholder={t("Search projects")}
        noMatches={found.length === 0 && projects !== undefined}
      />
      {refused ? (
        <Inset style={{ paddingBottom: gap }}>
          <Caption tone="warning">
            {t("Only idle standalone sessions can be moved into a project.")}
          </Caption>
        </Inset>
      ) : null}
      <SheetList
        // With every row disabled, the keyboard would else not scroll the list in every browser.
        tabIndex={refused ? 0 : undefined}
        data={found}
        keyExtractor={(project) => project.project_id}
        renderItem={({ item: project }) => (
          <Row
            variant="plain"
            icon={<IconBadge {...tile} icon="folder" />}
            iconSlot={tile.size}
            title={project.name}
            sub={projectSub(project) || undefined}
            subMono
            subLines={1}
            trailing={moving === project.project_id ? <Spinner /> : undefined}
            disabled={refused || moving !== undefined}
            onPress={() => onChoose(project)}
          />
        )}
        ListEmptyComponent={
          projects ? <EmptyNote text={t("No matching projects")} /> : <UnknownProjects />
        }
        ListFooterComponent={
          <Inset top>
            <Caption>
              {t(
                "Sub-sessions move too and history is kept. Files in the temporary working folder are not brought along.",
              )}
            </Caption>
          </Inset>
        }
      />
    </>
  );
}

/** Until the projects are there: they are on their way, or why they aren't. */
function UnknownProjects() {
  const { errText } = useT();
  const feed = useShellFeed();
  const { error, loading } = useFeedState(feed, (state) => state);
  return error === undefined || loading ? (
    <StateView state="loading" />
  ) : (
    <StateView state="error" icon error={errText(error)} onRetry={feed.refresh} />
  );
}

function Moved({ name, onDone }: { name: string; onDone: () => void }) {
  const { color } = useTheme();
  const { t, tf, zhEn } = useT();
  return (
    <View>
      <Group>
        <Row
          icon={<Icon name="check" color={color.successText} />}
          title={tf("Moved to {name}", { name })}
          wraps
          sub={t("History is kept. Files in the temporary folder were not moved.")}
          subLines={3}
        />
      </Group>
      <Inset top>
        <Button variant="filled" title={zhEn({ en: "Done", zh: "完成" })} onPress={onDone} />
      </Inset>
    </View>
  );
}
