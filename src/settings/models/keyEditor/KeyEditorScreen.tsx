/*
 * Loads the model configuration, finds the key named by the route and puts the form for it on a
 * modal page. The form's groups share one `editing` object, which takes the changes, and one
 * `fields` snapshot, from which they draw. The header button saves through `editing`, while
 * deleting calls the API directly. Both close the page only after success, so a refused change
 * leaves the user where they were.
 */
import { useLayoutEffect } from "react";
import { useAction } from "@/common/load/useAction";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { PageState } from "@/common/views/PageState";
import type { ByokConfig } from "@/core/contract/account";
import { Caption, confirmAlert, Group, Inset, Row, Screen, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { DangerAction, FinePrint } from "../../kit/pageFoot";
import { ToastPage } from "../../kit/ToastPage";
import { UnloadedPage } from "../../kit/UnloadedPage";
import { useHeaderCheck } from "../../kit/useHeaderCheck";
import { keyName, splitByoks } from "../modelSources";
import { useModelConfig, useModelsChanged } from "../useModelConfig";
import { ASSISTANT_NOTE, AssistantMenu } from "../views/AssistantMenu";
import { canSave, type KeyEditing, type KeyFields } from "./keyEditing";
import { ModelsGroup } from "./ModelsGroup";
import { ProviderGroup } from "./ProviderGroup";
import { SecretGroup } from "./SecretGroup";
import { useKeyEditing } from "./useKeyEditing";

/**
 * The footnote's text spells out this number, so the two have to change together.
 */
const MOST_KEYS = 10;

/** Adds an API key of the user's own, or edits the one with the given id. */
export function KeyEditorScreen({ route }: ScreenProps<"KeyEditor">) {
  const { t } = useT();
  const config = useModelConfig();
  useModalHeader();
  const byokId = route.params?.byokId;

  // Without data there is no telling a removed key from one not yet loaded, so this check comes
  // before the lookup.
  if (!config.data) return <UnloadedPage load={config} />;
  const { keys } = splitByoks(config.data);
  const stored = byokId ? keys.find(({ byok_id }) => byok_id === byokId) : undefined;
  // An id that finds nothing must stop here: with `stored` undefined, the form below would turn
  // into one for adding a key.
  if (byokId && !stored) {
    return <PageState grouped state="empty" icon="key" empty={t("This key was removed.")} />;
  }
  // The React key remounts the form when the id changes, so that one key's typed fields don't
  // carry over to another. With 10 keys stored, `full` is true.
  return <KeyEditor key={byokId ?? "new"} stored={stored} full={keys.length >= MOST_KEYS} />;
}

/** `full`: no further key can be added. */
function KeyEditor({ stored, full }: { stored?: ByokConfig; full: boolean }) {
  const { t, tf } = useT();
  const { editing, fields } = useKeyEditing(stored);
  const close = useCloseScreen();
  const navigation = useNavigation();
  const title = stored ? tf("Edit {name}", { name: keyName(stored) }) : t("Add API key");
  // A save that resolves to false keeps the page open with its fields, so the user can correct
  // them and try again.
  const save = async () => {
    if (await editing.save()) close();
  };
  // A layout effect sets the title before the screen is painted, and again when the key's name or
  // the language changes it.
  useLayoutEffect(() => navigation.setOptions({ title, headerTitle: title }), [navigation, title]);
  useHeaderCheck({ label: stored ? t("Save") : t("Add"), enabled: canSave(fields), onPress: save });
  return (
    <ToastPage>
      <Screen grouped>
        <ProviderGroup editing={editing} fields={fields} />
        {stored?.base_url_private ? (
          <Inset top>
            <Caption inset tone="warning">
              {t(
                "Cloud computers can’t reach private addresses, so this key only works for projects on your own devices.",
              )}
            </Caption>
          </Inset>
        ) : null}
        <SecretGroup editing={editing} secret={fields.secret} masked={stored?.masked_key} />
        <ModelsGroup editing={editing} fields={fields} />
        <AssistantGroup editing={editing} fields={fields} />
        {stored ? <DeleteAction stored={stored} /> : null}
        {!stored && full ? (
          <FinePrint mono={false}>{t("You can add up to 10 API keys")}</FinePrint>
        ) : null}
      </Screen>
    </ToastPage>
  );
}

function AssistantGroup({ editing, fields }: { editing: KeyEditing; fields: KeyFields }) {
  const { t } = useT();
  const { listing, selected, assistantModel } = fields;
  // Undefined once the assistant's model is no longer selected: with "a/one" as `assistantModel`
  // and only "own/model" selected, the menu shows no choice.
  const chosen = selected.find((model) => model === assistantModel);
  return (
    <Group footer={t(ASSISTANT_NOTE)}>
      {listing === "done" && selected.length > 0 ? (
        <AssistantMenu models={selected} chosen={chosen} onChange={editing.setAssistantModel} />
      ) : (
        <Row
          title={t("AI assistant")}
          trailing={<Caption>{t("Chosen after the key is added")}</Caption>}
        />
      )}
    </Group>
  );
}

function DeleteAction({ stored }: { stored: ByokConfig }) {
  const { t, tf } = useT();
  const { api } = useServices();
  const changed = useModelsChanged();
  const close = useCloseScreen();
  const name = keyName(stored);
  const { run, underWay } = useAction(
    async () => {
      const confirmed = await confirmAlert({
        title: tf("Delete {name}?", { name }),
        message: t("Sessions that use this key will need another model source."),
        confirm: t("Delete"),
        destructive: true,
      });
      // Dismissing the alert ends the action without a call or a toast, and so does a key without
      // an id.
      if (!confirmed || !stored.byok_id) return;
      // `finally` reports the change after a failure too, but passes the rejection on, so the
      // toast and the closing below are skipped.
      await api.call("account.RemoveByok", { byok_id: stored.byok_id }).finally(changed);
      showToast(tf("Deleted {name}", { name }));
      return close();
    },
    { failed: t("Couldn’t save. Try again.") },
  );
  return <DangerAction title={t("Delete key")} disabled={underWay} onPress={run} />;
}
