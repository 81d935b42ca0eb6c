import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useLoad } from "@/common/load/useLoad";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useReconnected } from "@/common/load/useReconnected";
import { useUserEvent } from "@/common/load/useUserEvent";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { LoadPage } from "@/common/views/LoadPage";
import { LongList } from "@/common/views/LongList";
import { PageState } from "@/common/views/PageState";
import type { ConflictChoice } from "@/core/contract/sync";
import {
  BottomBar,
  Button,
  Caption,
  showToast,
  useHeaderInset,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ConflictChoices } from "./ConflictChoices";
import { allChosen, type Picks, sendChoices } from "./conflictPicks";
import { loadConflicts } from "./syncData";

/** Files that changed on a computer and in the cloud: which version stays? */
export function ConflictScreen({ route }: ScreenProps<"Conflict">) {
  const projectId = route.params?.projectId;
  const { api } = useServices();
  const { color, space } = useTheme();
  const { pageX, sectionY } = useMetrics();
  const headerInset = useHeaderInset();
  const { t, tf, errText } = useT();
  const close = useCloseScreen();
  const { data, error, reload } = useLoad(() => loadConflicts(api, projectId), [api, projectId]);
  const [picks, setPicks] = useState<Picks>(new Map());
  const shown = data?.conflicts ?? [];
  const { run: apply, underWay: applying } = useOneAtATime(async () => {
    try {
      await sendChoices(api, shown, picks);
      showToast(t("Choices saved · your computer applies them when it’s online"));
      return close();
    } catch (failure) {
      showToast(errText(failure));
      await reload();
    }
  });
  useModalHeader();
  const hearOfChange = () => {
    if (!applying) void reload();
  };
  useUserEvent(["sync.conflict", "sync.conflict_resolved"], hearOfChange);
  useReconnected(hearOfChange);

  if (!data) return <LoadPage error={error} reload={reload} />;
  if (shown.length === 0) {
    return (
      <PageState
        grouped
        state="empty"
        icon="check"
        title={t("No conflicts")}
        empty={t("Everything in this project is in sync.")}
      />
    );
  }
  const { projectName, deviceOf } = data;
  const pick = (id: string, choice: ConflictChoice) =>
    setPicks((held) => new Map(held).set(id, choice));
  return (
    <View style={[styles.page, { backgroundColor: color.sidebar, paddingTop: headerInset }]}>
      <LongList
        data={shown}
        keyExtractor={({ conflict_id }) => conflict_id}
        contentContainerStyle={{
          gap: sectionY,
          paddingHorizontal: pageX,
          paddingTop: space(2),
          paddingBottom: space(6),
        }}
        ListHeaderComponent={
          <Caption inset>
            {projectName
              ? tf(
                  "Sync is paused for {name} until you choose. Your computer applies the choice next time it’s online.",
                  { name: projectName },
                )
              : t(
                  "Sync is paused until you choose. Your computer applies the choice next time it’s online.",
                )}
          </Caption>
        }
        renderItem={({ item }) => (
          <ConflictChoices
            conflict={item}
            device={deviceOf.get(item.sync_folder_id ?? "") || t("Computer")}
            picked={picks.get(item.conflict_id)}
            onPick={(choice) => pick(item.conflict_id, choice)}
          />
        )}
      />
      <BottomBar>
        <View style={styles.button}>
          <Button
            block
            title={applying ? t("Applying…") : t("Apply & resume sync")}
            disabled={applying || !allChosen(shown, picks)}
            onPress={apply}
          />
        </View>
      </BottomBar>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 }, button: { flex: 1 } });
