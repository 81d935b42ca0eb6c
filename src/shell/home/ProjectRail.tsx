import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { Project } from "@/core/contract/project";
import type { SessionItem } from "@/data/feed/sessionItems";
import { isBeingMade, projectKind } from "@/data/projects/projectFacts";
import { projectRunning } from "@/data/projects/projectList";
import { fadeTo, useMoreAhead, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { ProjectCard } from "./ProjectCard";
import { useCommitActivity } from "./useCommitActivity";

const SHOWN = 8;

const KIND_ICON = { github: "github", cloud: "client-cloud", local: "folder" } as const;

type ProjectRailProps = { projects: readonly Project[]; items: readonly SessionItem[] };

/** The first projects, each with what runs in it and how much was committed of late. */
export function ProjectRail({ projects, items }: ProjectRailProps) {
  const navigation = useNavigation();
  const shown = projects.slice(0, SHOWN);
  // A repository that is still being cloned has no commits yet, and each project is asked for them once.
  const ready = shown.filter((project) => !isBeingMade(project));
  const activity = useCommitActivity(ready.map((project) => project.project_id));
  return (
    <CardRail>
      {shown.map((project) => {
        const { project_id: projectId, name } = project;
        return (
          <ProjectCard
            key={projectId}
            name={name}
            icon={KIND_ICON[projectKind(project)]}
            running={projectRunning(items, projectId)}
            activity={activity[projectId] ?? []}
            onPress={() => navigation.navigate("Project", { projectId })}
          />
        );
      })}
    </CardRail>
  );
}

/** Cards side by side, which scroll from one edge of the screen to the other. */
function CardRail({ children }: { children: ReactNode }) {
  const { home, card } = useShellSpec();
  const { color } = useTheme();
  const { t } = useT();
  const { hasMore, ...followed } = useMoreAhead("right");
  return (
    <View style={{ marginHorizontal: -home.px }}>
      <ScrollView
        {...followed}
        horizontal
        role="group"
        aria-label={t("Projects")}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={{ paddingHorizontal: home.px, paddingVertical: 2, gap: card.gap }}
      >
        {children}
      </ScrollView>
      {/* On a narrow phone the next card begins just behind the edge. */}
      {hasMore ? <View style={[styles.fade, fadeTo("right", color.canvas)]} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  fade: { position: "absolute", top: 0, bottom: 0, right: 0, width: 40, pointerEvents: "none" },
});
