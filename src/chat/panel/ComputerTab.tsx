import { Image, ScrollView, StyleSheet, View } from "react-native";
import { dataAddress } from "@/common/format/dataAddress";
import { useCall } from "@/common/load/useCall";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useListBottom } from "@/common/views/useListBottom";
import { Button, Icon, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { PanelNote, PanelTextButton, PanelTitle, usePanelGutter } from "./panelParts";

type Props = { sessionId: string; workspaceId: string | undefined };

/** The cloud computer's screen as it was a moment ago, and the ways to it. */
export function ComputerTab({ sessionId, workspaceId }: Props) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const paddingHorizontal = usePanelGutter();
  const paddingBottom = useListBottom(24);
  const request = workspaceId === undefined ? undefined : { workspace_id: workspaceId, w: 720 };
  const { data: picture } = useCall("preview.GetDesktopSnapshot", request);
  const open = () => navigation.navigate("Live", { sessionId });
  return (
    <ScrollView
      nestedScrollEnabled
      contentContainerStyle={[styles.column, { paddingHorizontal, paddingBottom }]}
    >
      <PanelTitle>{t("Linux cloud computer")}</PanelTitle>
      <View style={[styles.frame, { backgroundColor: color.inset }]}>
        {picture ? (
          <Image
            source={{ uri: dataAddress(picture) }}
            accessibilityLabel={t("Cloud computer")}
            resizeMode="cover"
            style={styles.picture}
          />
        ) : (
          <Icon name="client-computer" size={40} color={color.textTertiary} />
        )}
      </View>
      <PanelNote>
        {t("Cloud tasks keep running. You can watch the live view or take over.")}
      </PanelNote>
      <View style={styles.actions}>
        <Button variant="filled" title={t("View live")} onPress={open} />
        <View>
          <PanelTextButton label={t("Take over the cloud computer")} onPress={open} />
        </View>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  column: { gap: 12, paddingTop: 16 },
  frame: {
    height: 200,
    borderRadius: 16,
    overflow: "hidden",
    alignItems: "center",
    justifyContent: "center",
  },
  picture: { width: "100%", height: "100%" },
  actions: { alignItems: "center", gap: 4 },
});
