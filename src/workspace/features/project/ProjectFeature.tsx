import { StyleSheet, Text } from "react-native";
import { MutedRow } from "@/common/views/rowParts";
import { useIsBeingMade } from "@/data/projects/useNewProjects";
import { useProject } from "@/data/projects/useProject";
import { Group, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { ProjectFeatureProps } from "../featureProps";
import { ActionButton, Actions, Note, Stack } from "../kit/featureKit";
import { ProjectFiles } from "./ProjectFiles";
import { Websites } from "./Websites";

/** Keeps the heading's height until there is a name. */
const BLANK = "\u00a0";

/** A project's running websites and its files. */
export function ProjectFeature({ state: projectId, go, entry }: ProjectFeatureProps) {
  const { t } = useT();
  const { color } = useTheme();
  const { data: project } = useProject(projectId);
  const isMaking = useIsBeingMade(projectId);
  return (
    <>
      <Stack>
        <Text
          role={project?.name ? "heading" : undefined}
          style={[styles.name, { color: color.textHeading }]}
        >
          {project?.name || BLANK}
        </Text>
        <Websites projectId={projectId} />
      </Stack>
      {isMaking ? (
        <Group label={t("Files")}>
          <MutedRow title={t("Loading…")} />
        </Group>
      ) : (
        <ProjectFiles key={projectId} projectId={projectId} start={entry} />
      )}
      <Stack>
        <Actions>
          <ActionButton title={t("Shares & history")} onPress={() => go("sharing", projectId)} />
          <ActionButton title={t("Export project")} onPress={() => go("export", projectId)} />
        </Actions>
      </Stack>
      <Note>{t("Previews open in your browser.")}</Note>
    </>
  );
}

const styles = StyleSheet.create({ name: { fontSize: 22, lineHeight: 28, fontWeight: "600" } });
