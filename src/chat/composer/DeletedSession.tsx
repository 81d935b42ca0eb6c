import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useStore } from "zustand";
import { useCopy } from "@/common/views/useCopy";
import { Button, Caption, Input, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { drafts, selectDraft } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";

/** Stands in place of the composer. What was begun there can still be copied. */
export function DeletedSession({ sessionId }: { sessionId: string }) {
  const { t } = useT();
  const { color, type } = useTheme();
  const { gap, pageX } = useMetrics();
  const { bottom } = useSafeAreaInsets();
  const { copy } = useCopy();
  const draft = useStore(useSignedInService(drafts).store, selectDraft(sessionId));
  return (
    <View style={{ gap, paddingHorizontal: pageX, paddingTop: gap, paddingBottom: bottom + gap }}>
      <Caption center>{t("This session was deleted")}</Caption>
      {draft ? (
        <>
          <Input
            aria-label={t("Message")}
            value={draft}
            multiline
            readOnly
            style={[type.body, { color: color.textPrimary }, styles.draft]}
          />
          <Button
            block
            variant="secondary"
            title={t("Copy")}
            onPress={() => void copy(draft, t("Copied"))}
          />
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ draft: { maxHeight: 120 } });
