/*
 * Collects the port, scope and lifetime of a new share and hands them to the parent as one wish.
 * The wish is derived at each render and exists only while the typed days are valid and there is a
 * website, so the button can't send half of one. One context menu serves both choices, and `menu`
 * says which it shows.
 */
import { useState } from "react";
import { ContextMenu, FieldRow, Group, SelectRow } from "@/design";
import { useT } from "@/i18n/useT";
import { ActionButton, Note, Stack } from "../kit/featureKit";
import { SHARE_SCOPES, type ShareScope, shareScopeKey, validDays } from "../model/shares";
import type { useWebsites } from "../project/useWebsites";

/**
 * Already checked: `port` is that of a listed website, and `days` has passed `validDays`.
 */
export type ShareWish = { port: number; scope: ShareScope; days: number };

type ShareFormProps = {
  sites: ReturnType<typeof useWebsites>;
  creating: boolean;
  onCreate: (wish: ShareWish) => void;
};

/** What a new link shows, to whom and for how long. */
export function ShareForm({ sites, creating, onCreate }: ShareFormProps) {
  const { t } = useT();
  // A single port is used without a row to choose it. An empty list counts as "no website" only
  // once loading has ended without an error.
  const ports = sites.websites.map(({ port }) => port);
  const [scope, setScope] = useState<ShareScope>("self");
  const [chosenPort, setChosenPort] = useState<number>();
  // Kept as text, so that the field may be empty or half typed; `validDays` reads it anew at each
  // render.
  const [typedDays, setTypedDays] = useState("7");
  const [menu, setMenu] = useState<"scope" | "port">();
  // A picked port counts only while a website has it. With 3000 and 5173 listed and 5173 picked,
  // the loss of 5173 gives 3000; should it return, it is chosen again, because the pick is kept.
  const port = ports.find((one) => one === chosenPort) ?? ports[0];
  const days = validDays(typedDays);
  const wish = days === null || port === undefined ? undefined : { port, scope, days };
  return (
    <>
      <Group>
        <SelectRow
          label={t("Share scope")}
          value={t(shareScopeKey(scope))}
          onPress={() => setMenu("scope")}
        />
        {ports.length > 1 ? (
          <SelectRow
            label={t("Website port")}
            value={String(port)}
            onPress={() => setMenu("port")}
          />
        ) : null}
        <FieldRow
          label={t("Expires in (1–30 days)")}
          value={typedDays}
          onChangeText={setTypedDays}
          placeholder="7"
          inputMode="numeric"
        />
      </Group>
      {days === null ? <Note tone="danger">{t("Enter a whole number from 1 to 30.")}</Note> : null}
      {!sites.loading && !sites.error && ports.length === 0 ? (
        <Note tone="warning">{t("Start a website in this project to share it.")}</Note>
      ) : null}
      <Stack>
        <ActionButton
          variant="filled"
          title={creating ? t("Creating…") : t("Create link")}
          disabled={!wish || creating}
          onPress={() => wish && onCreate(wish)}
        />
      </Stack>
      <ContextMenu
        visible={menu !== undefined}
        title={menu === "port" ? t("Website port") : t("Share scope")}
        onClose={() => setMenu(undefined)}
        items={
          menu === "port"
            ? ports.map((one) => ({
                label: String(one),
                selected: one === port,
                onPress: () => setChosenPort(one),
              }))
            : SHARE_SCOPES.map((one) => ({
                label: t(shareScopeKey(one)),
                selected: one === scope,
                onPress: () => setScope(one),
              }))
        }
      />
    </>
  );
}
