import { useLayoutEffect, useState } from "react";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageState } from "@/common/views/PageState";
import { Lead } from "@/common/views/pageParts";
import type { ByokConfig } from "@/core/contract/account";
import { Group, Icon, IconButton, Row, Screen, showToast, useTheme, vendorMark } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ToastPage } from "../kit/ToastPage";
import { UnloadedPage } from "../kit/UnloadedPage";
import { usePlus } from "../kit/usePlus";
import { removeModel } from "./modelLists";
import { isPlanOn, splitByoks } from "./modelSources";
import { groupByVendor } from "./modelVendors";
import { showToastAfter } from "./showToastAfter";
import { useModelConfig, useModelsChanged } from "./useModelConfig";
import { useModelListWriter } from "./useModelListWriter";
import { ASSISTANT_NOTE, AssistantMenu } from "./views/AssistantMenu";
import { LabeledGroup } from "./views/LabeledGroup";
import { SwipeRow } from "./views/SwipeRow";

/** Which of the plan's models the picker offers. */
export function PlusModelsScreen() {
  const { t } = useT();
  const config = useModelConfig();
  const { view } = usePlus();
  const managed = config.data && splitByoks(config.data).managed;
  useModalHeader();
  useAddButton(managed?.byok_id !== undefined);

  if (!config.data) return <UnloadedPage load={config} />;
  if (!managed?.byok_id || !isPlanOn(view, config.data)) {
    return (
      <PageState
        grouped
        state="empty"
        icon="client-plus"
        title={t("Plus models")}
        empty={t("Plus models aren’t available yet.")}
      />
    );
  }
  return <PlusModels managed={managed} />;
}

function useAddButton(shown: boolean) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  useLayoutEffect(() => {
    const button = (
      <IconButton
        navBar
        label={t("Add models")}
        icon={<Icon name="plus" size={20} color={color.textHeading} />}
        onPress={() => navigation.navigate("AddModels")}
      />
    );
    navigation.setOptions({ headerRight: shown ? () => button : undefined });
  }, [navigation, shown, t, color]);
}

function PlusModels({ managed }: { managed: ByokConfig }) {
  const { t, tf } = useT();
  const { color } = useTheme();
  const { models, run } = useModelListWriter(managed);
  const save = useSaveSetting(managed);
  const [openRow, setOpenRow] = useState<string>();
  const failed = t("Couldn’t save. Try again.");

  async function remove(name: string) {
    setOpenRow(undefined);
    const result = await run((list) => {
      const rest = removeModel(list, name);
      return rest.ok ? rest : { ok: false, reason: "last" };
    });
    if (result.ok) {
      showToastAfter(failed, tf("Removed model {name}", { name }));
    } else {
      showToast(result.reason === "last" ? t("Keep at least one model") : failed);
    }
  }

  return (
    <ToastPage>
      <Screen grouped>
        <Lead>{t("Included in Plus. Selected models show up in the model picker.")}</Lead>
        {groupByVendor(models).map(({ vendor, models }) => {
          const mark = vendorMark(vendor);
          return (
            <LabeledGroup
              key={vendor}
              label={t(vendor)}
              mark={mark && <Icon name={mark} size={14} color={color.textSecondary} />}
            >
              {models.map((name) => (
                <SwipeRow
                  key={name}
                  title={name}
                  action={t("Remove")}
                  actionLabel={tf("Remove model {name}", { name })}
                  open={openRow === name}
                  onOpen={(open) => setOpenRow(open ? name : undefined)}
                  onAction={() => void remove(name)}
                />
              ))}
            </LabeledGroup>
          );
        })}
        {managed.models_customized ? (
          <Group
            footer={
              managed.models_fallback
                ? t("Your plan changed, so all its models are shown again.")
                : undefined
            }
          >
            <Row
              title={t("Restore default models")}
              tone="accent"
              chevron={false}
              onPress={() => void save({ reset_models: true })}
            />
          </Group>
        ) : null}
        <Group footer={t(ASSISTANT_NOTE)}>
          <AssistantMenu
            models={models}
            chosen={managed.assistant_model}
            onChange={(assistant_model) => void save({ assistant_model })}
          />
        </Group>
      </Screen>
    </ToastPage>
  );
}

/** Saves what isn't the list itself, which only the writer changes. */
function useSaveSetting({ byok_id = "" }: ByokConfig) {
  const { t, errText } = useT();
  const { api } = useServices();
  const changed = useModelsChanged();
  return async (setting: { reset_models: true } | { assistant_model: string }) => {
    try {
      await api.call("account.UpdateByok", { byok_id, ...setting });
      showToast(t("Saved"));
    } catch (error) {
      showToast(errText(error, t("Couldn’t save. Try again.")));
    }
    changed();
  };
}
