import type { ReactElement } from "react";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useCall } from "@/common/load/useCall";
import type { LoadState } from "@/common/load/useLoadState";
import { useNavigation } from "@/common/navigation/useNavigation";
import { MutedRow, TrailingLink } from "@/common/views/rowParts";
import type { ReplyOf } from "@/core/contract/calls";
import type { Project } from "@/core/contract/project";
import { shortTime } from "@/data/feed/sessionTexts";
import { projectBranch, projectFeatureParams } from "@/data/projects/projectFacts";
import { Group, type IconName, LARGE_LETTERS, Mono, Row, RowIcon, useLettersWidth } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";

const COMMITS = 5;
const FILES = 30;

/** Seven characters in the monospaced font. */
const SHA_WIDTH = 56;

/** Loads what is in a project on the cloud computer, if one is named. */
export function useProjectContents(projectId: string | undefined) {
  const params = projectId ? { project_id: projectId } : undefined;
  const page = { limit: COMMITS };
  return {
    commits: useCall("project.ListCommits", params && { ...params, page }),
    files: useCall("project.ListFiles", params),
  };
}

type CommitsProps = { project: Project; load: LoadState<ReplyOf<"project.ListCommits">> };

/** The last commits of the project's main branch. */
export function CommitsGroup({ project, load }: CommitsProps) {
  const translator = useT();
  const { t } = translator;
  const now = useNow(MINUTE);
  const branch = projectBranch(project);
  const shaWidth = Math.min(useLettersWidth(SHA_WIDTH), LARGE_LETTERS * SHA_WIDTH);
  const texts = {
    failed: t("Couldn’t load commits"),
    none: project.state === "failed" ? t("This project couldn’t be created") : t("No commits yet"),
  };
  const rows = useListRows(load, texts, ({ commits = [] }) =>
    commits.map(({ sha, title, author_name, authored_at }) => (
      <Row
        variant="plain"
        key={sha}
        icon={<Mono maxFontSizeMultiplier={LARGE_LETTERS}>{sha.slice(0, 7)}</Mono>}
        iconSlot={shaWidth}
        title={title}
        sub={[author_name, shortTime(authored_at, now, translator)].filter(Boolean).join(" · ")}
      />
    )),
  );
  return (
    <Group variant="plain" label={branch ? `${t("Main branch")} · ${branch}` : t("Main branch")}>
      {rows}
    </Group>
  );
}

const FEATURES: readonly { icon: IconName; title: string; feature: string }[] = [
  { icon: "globe", title: textKey("Ports & file preview"), feature: "project" },
  { icon: "share", title: textKey("My shares"), feature: "sharing" },
  { icon: "archive", title: textKey("Export project"), feature: "export" },
];

export function FeaturesGroup({ projectId }: { projectId: string }) {
  const { t } = useT();
  const navigation = useNavigation();
  return (
    <Group variant="plain" label={t("Sites & delivery")}>
      {FEATURES.map(({ icon, title, feature }) => (
        <Row
          variant="plain"
          key={feature}
          icon={<RowIcon name={icon} />}
          title={t(title)}
          onPress={() =>
            navigation.navigate("WorkspaceFeature", projectFeatureParams(feature, projectId))
          }
        />
      ))}
    </Group>
  );
}

type FilesProps = { projectId: string; load: LoadState<ReplyOf<"project.ListFiles">> };

/** What lies in the project's top folder. */
export function FilesGroup({ projectId, load }: FilesProps) {
  const { t } = useT();
  const navigation = useNavigation();
  const params = projectFeatureParams("project", projectId);
  const texts = { failed: t("Couldn’t load files"), none: t("No files yet") };
  const rows = useListRows(load, texts, ({ entries = [] }) =>
    entries
      .slice(0, FILES)
      .map((entry) => (
        <Row
          variant="plain"
          key={entry.path}
          icon={<RowIcon name={entry.type === "dir" ? "folder" : "doc"} />}
          title={entry.name}
          onPress={() => navigation.navigate("WorkspaceFeature", { ...params, entry })}
        />
      )),
  );
  return (
    <Group variant="plain" label={t("Files")}>
      {rows}
    </Group>
  );
}

/** The rows of a loaded list, or one that says why there are none. */
function useListRows<T>(
  { data, error, reload }: LoadState<T>,
  texts: { failed: string; none: string },
  draw: (data: T) => readonly ReactElement[],
) {
  const { t, errText } = useT();
  if (error !== undefined) {
    return (
      <Row
        variant="plain"
        title={texts.failed}
        sub={errText(error)}
        subTone="danger"
        subLines={2}
        trailing={<TrailingLink title={t("Retry")} onPress={reload} />}
      />
    );
  }
  if (data === undefined) return <MutedRow title={t("Loading…")} />;
  const rows = draw(data);
  return rows.length > 0 ? rows : <MutedRow title={texts.none} />;
}
