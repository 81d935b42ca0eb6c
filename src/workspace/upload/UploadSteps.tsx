import { ScrollView, StyleSheet, Text, View } from "react-native";
import { shortName } from "@/common/files/fileNames";
import { formatBytes } from "@/common/format/quantities";
import type { UploadRecord } from "@/core/contract/upload";
import { BADGE_TILES, Caption, Group, IconBadge, Inset, Mono, Row, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import type { LocalUploadState } from "./localUpload";
import { StepRow } from "./StepRow";
import { stepState, UPLOAD_STEPS, type UploadPhase } from "./uploadPhase";
import { skippedText, sourceText, stepText } from "./uploadTexts";

/** So many letters of the monospaced font fit beside the badge. */
const PLACE_LETTERS = 34;

type Props = {
  phase: UploadPhase;
  /** Of the project that takes the files. */
  name: string;
  /** What the service says of the upload, once it has all of it. */
  upload?: UploadRecord;
  local: LocalUploadState;
  message: string;
};

/** How far an upload is, step by step, and what became of its files. */
export function UploadSteps({ phase, name, upload, local, message }: Props) {
  const { space } = useTheme();
  const translator = useT();
  const { t, tf } = translator;
  const { progress, picked } = local;
  const failed = phase.phase === "fail";
  const skipped = failed ? undefined : skippedText(upload, picked, translator);
  const largest = (failed && upload?.report?.largest_dirs) || [];
  const share = progress && progress.total > 0 ? progress.sent / progress.total : 0;
  const isMeasured = (index: number) =>
    index === 1 && phase.step === 1 && !upload && progress && phase.phase !== "cancel";
  return (
    <ScrollView
      nestedScrollEnabled
      style={styles.scroll}
      contentContainerStyle={{ paddingBottom: space(4) }}
    >
      <Inset style={{ gap: space(4) }}>
        <Destination name={name} place={upload?.dest_dir ?? sourceText(picked, translator)} />
        <View>
          {UPLOAD_STEPS.map((label, index) => (
            <StepRow
              key={label}
              number={index + 1}
              label={t(label)}
              state={stepState(index, phase)}
              text={stepText(index, phase, { upload, progress }, translator)}
              share={isMeasured(index) ? share : undefined}
              isLast={index === UPLOAD_STEPS.length - 1}
            />
          ))}
        </View>
        <View style={{ gap: space(1) }}>
          <Caption tone={failed ? "danger" : undefined}>{message}</Caption>
          {skipped ? <Caption tone="warning">{skipped}</Caption> : null}
        </View>
      </Inset>
      {largest.length > 0 ? (
        <Group label={t("Largest folders")}>
          {largest.map(({ path, bytes, files }) => (
            <Row
              key={path}
              title={path}
              wraps
              monoValue
              value={`${formatBytes(bytes)} · ${tf(counted(files, textKey("{n} file"), textKey("{n} files")), { n: files })}`}
            />
          ))}
        </Group>
      ) : null}
    </ScrollView>
  );
}

function Destination({ name, place }: { name: string; place?: string }) {
  const { type } = useTheme();
  return (
    <View style={styles.card}>
      <IconBadge {...BADGE_TILES.newProject} icon="folder" />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[type.body, styles.name]}>
          {name}
        </Text>
        {place ? <Mono>{shortName(place, PLACE_LETTERS)}</Mono> : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The sheet is as high as its content; that scrolls only where the window is lower still.
  scroll: { flexGrow: 0, flexShrink: 1 },
  card: { flexDirection: "row", alignItems: "center", gap: 12, minHeight: 48 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: "500" },
});
