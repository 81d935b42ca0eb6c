import { StyleSheet, View } from "react-native";
import { timeText } from "@/common/format/times";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { Project } from "@/core/contract/project";
import { isGithubSource } from "@/data/projects/projectFacts";
import {
  confirmAlert,
  Icon,
  Mono,
  Row,
  RowIcon,
  Spinner,
  Tag,
  tagColors,
  useTheme,
} from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { ProjectSyncState } from "./projectSync";

type ProjectSyncRowProps = { project: Project; state: ProjectSyncState; now: number };

/** The states that are only told, and lead nowhere. */
const WORDS: Readonly<Partial<Record<ProjectSyncState["kind"], string>>> = {
  paused: textKey("paused"),
  offline: textKey("offline"),
  cloud: textKey("cloud only"),
};

export function ProjectSyncRow({ project, state, now }: ProjectSyncRowProps) {
  const translator = useT();
  const { t } = translator;
  const navigation = useNavigation();
  const { project_id: projectId, name = "", sources = [] } = project;
  const row = {
    icon: <RowIcon name={sources.some(isGithubSource) ? "github" : "folder"} />,
    title: name,
  };
  switch (state.kind) {
    case "conflict":
      return (
        <Row
          {...row}
          trailing={<Tag tone="warn" label={t("conflict")} />}
          chevron
          onPress={() => navigation.navigate("Conflict", { projectId })}
        />
      );
    case "local":
      return <Row {...row} trailing={<LocalOnly />} chevron onPress={() => void uploadHint(t)} />;
    case "error":
      return <Row {...row} trailing={<Tag tone="danger" label={t("error")} />} />;
    case "syncing":
      return <Row {...row} trailing={<Syncing />} />;
    case "synced": {
      const ago = timeText(state.at, now, translator);
      return <Row {...row} value={ago ? `${t("synced")} · ${ago}` : t("synced")} monoValue />;
    }
    default:
      return <Row {...row} value={t(WORDS[state.kind] ?? "")} monoValue />;
  }
}

function uploadHint(t: (key: string) => string): Promise<boolean> {
  return confirmAlert({
    title: t("Upload to cloud?"),
    message: t(
      "This project’s files are only on your computer. Upload it from the {brand} app on that computer.",
    ),
    cancel: null,
    confirm: t("OK"),
  });
}

function LocalOnly() {
  const theme = useTheme();
  const { t } = useT();
  const { fg } = tagColors(theme, "warn");
  return (
    <Tag tone="warn" label={t("local only")} icon={<Icon name="cloudOff" size={13} color={fg} />} />
  );
}

function Syncing() {
  const { color } = useTheme();
  const { t } = useT();
  return (
    <View style={styles.syncing}>
      <Spinner size={14} />
      <Mono style={{ color: color.accentText }}>{t("syncing")}</Mono>
    </View>
  );
}

const styles = StyleSheet.create({
  syncing: { flexDirection: "row", alignItems: "center", gap: 6 },
});
