/*
 * The first view of an upload: it explains what can be sent, shows the problem with the last
 * choice if there was one, and offers files or photos. It opens no picker and checks nothing
 * itself; both buttons just call back, and the caller passes any problem in again as text.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useListBottom } from "@/common/views/useListBottom";
import { Button, Caption, Icon, Inset, StateView, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { LIMITS } from "./uploadTexts";

type Props = {
  /** What was wrong with the last choice. */
  problem?: string;
  onFiles: () => void;
  onPhotos: () => void;
};

/** What can be uploaded, and from where. */
export function PickView({ problem, onFiles, onPhotos }: Props) {
  // m3 may be absent, as not each theme has it; the icon on the main button then takes the general
  // accent colour.
  const { color, m3, skin, space } = useTheme();
  const { gap } = useMetrics();
  const { t } = useT();
  // useListBottom is called within this markup, so the return must stay unconditional: leaving
  // earlier would change the order of hooks between renders.
  return (
    <ScrollView nestedScrollEnabled style={styles.scroll}>
      <Inset style={{ gap: space(4), paddingBottom: useListBottom(space(4)) }}>
        <StateView
          state="empty"
          icon="folder"
          title={t("Upload files")}
          empty={
            skin === "ios"
              ? t("from Files · iCloud Drive or this iPhone")
              : t("from Files · Google Drive or this phone")
          }
        />
        {problem ? (
          <Caption center tone="danger">
            {problem}
          </Caption>
        ) : null}
        <Caption center>{t(LIMITS)}</Caption>
        <View style={{ gap }}>
          <Button
            block
            title={t("Choose files")}
            icon={<Icon name="upload" size={18} color={m3?.onPrimary ?? color.onAccent} />}
            onPress={onFiles}
          />
          <Button block variant="secondary" title={t("Choose from Photos")} onPress={onPhotos} />
        </View>
      </Inset>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // The sheet is as high as its content; that scrolls only where the window is lower still.
  scroll: { flexGrow: 0, flexShrink: 1 },
});
