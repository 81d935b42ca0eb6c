import { CommonActions } from "@react-navigation/native";
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useLeaveFor } from "@/common/navigation/useLeaveFor";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useReplaceScreen } from "@/common/navigation/useReplaceScreen";
import { SheetBack } from "@/common/views/SheetBack";
import { SheetPage } from "@/common/views/SheetPage";
import { useListBottom } from "@/common/views/useListBottom";
import type { Project } from "@/core/contract/project";
import { type ProjectInTheMaking, useProjectCreate } from "@/data/projects/useProjectCreate";
import {
  BADGE_TILES,
  IconBadge,
  type IconName,
  Row,
  type RowProps,
  Spinner,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { RepoList } from "./RepoList";

/** Ways to a new project: a repository, a folder of the phone's, or nothing yet. */
export function NewProjectScreen({ route: { params } }: ScreenProps<"NewProject">) {
  const { t } = useT();
  const paddingBottom = useListBottom(24);
  const navigation = useNavigation();
  const replace = useReplaceScreen();
  const finish = useFinish(params?.returnTo === "NewSession");
  const { nodes, startEmpty, fromRepo } = useProjectCreate();
  const { run: waitFor, underWay: waiting } = useOneAtATime(async (project: ProjectInTheMaking) => {
    const made = await project;
    if (made) finish(made);
  });
  const [onGithub, setOnGithub] = useState(params?.step === "github");

  return (
    <SheetPage
      title={onGithub ? t("Import from GitHub") : t("New project")}
      onClose={navigation.goBack}
      right={onGithub && !params?.step ? <SheetBack onBack={() => setOnGithub(false)} /> : null}
    >
      {onGithub ? (
        <RepoList
          onPicked={finish}
          fromRepo={fromRepo}
          onConnect={() => navigation.navigate("Connectors")}
        />
      ) : (
        <ScrollView nestedScrollEnabled contentContainerStyle={{ paddingBottom }}>
          <NpOption
            icon="github"
            title={t("From GitHub")}
            sub={t("clone a repository you’ve connected")}
            disabled={waiting}
            onPress={() => setOnGithub(true)}
          />
          <NpOption
            icon="upload"
            title={t("Upload a folder")}
            sub={t("from Files")}
            disabled={waiting}
            // In this sheet's place, so that Back from the new project doesn't lead to it.
            onPress={() => replace("Upload", undefined)}
          />
          <NpOption
            icon="plus"
            title={t("Start empty")}
            sub={t("a blank project on the cloud computer")}
            disabled={waiting}
            trailing={waiting ? <Spinner /> : undefined}
            onPress={() => startEmpty(waitFor)}
            last
          />
        </ScrollView>
      )}
      {nodes}
    </SheetPage>
  );
}

/**
 * Hands the project on to the new-session sheet beneath, or else opens its page. Nothing happens if
 * this sheet has been closed meanwhile.
 */
function useFinish(toNewSession: boolean) {
  const navigation = useNavigation();
  const close = useCloseScreen();
  const leaveFor = useLeaveFor();
  return ({ project_id: projectId }: Project) => {
    if (!toNewSession) return leaveFor("Project", { projectId });
    const picked = { projectId, picked: true };
    const sheet = navigation.getState().routes.find(({ name }) => name === "NewSession");
    // A link may have opened this sheet alone.
    if (!sheet) return leaveFor("NewSession", picked);
    if (close()) navigation.dispatch({ ...CommonActions.setParams(picked), source: sheet.key });
  };
}

type NpOptionProps = Pick<RowProps, "disabled" | "trailing" | "onPress"> & {
  icon: IconName;
  title: string;
  sub: string;
  last?: boolean;
};

/** One way to a new project. */
function NpOption({ icon, last, ...row }: NpOptionProps) {
  const { color } = useTheme();
  const { rowX } = useMetrics();
  const tile = BADGE_TILES.newProject;
  return (
    <>
      <Row
        variant="plain"
        icon={<IconBadge {...tile} icon={icon} />}
        iconSlot={tile.size}
        subMono
        subLines={2}
        {...row}
      />
      {last ? null : (
        <View style={[styles.line, { marginHorizontal: rowX, backgroundColor: color.separator }]} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ line: { height: StyleSheet.hairlineWidth } });
