import { useState } from "react";
import { useNow } from "@/common/format/useNow";
import { useCall } from "@/common/load/useCall";
import { useFailureText } from "@/common/load/useLoad";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useCopy } from "@/common/views/useCopy";
import type { ProjectShare } from "@/core/contract/preview";
import { ContextMenu, FieldRow, Group, SelectRow, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { ProjectFeatureProps } from "../featureProps";
import { ActionButton, LoadView, Note, Stack } from "../kit/featureKit";
import {
  SHARE_SCOPES,
  type ShareScope,
  shareScopeKey,
  shareState,
  validDays,
} from "../model/shares";
import { useWebsites } from "../project/useWebsites";
import { ShareCard } from "./ShareCard";

const MINUTE = 60_000;

/** Links that show a project's running website to others for a time. */
export function SharingFeature({ state: projectId }: ProjectFeatureProps) {
  const { t, errText } = useT();
  const { api } = useServices();
  const shares = useCall("preview.ListShares", { project_id: projectId });
  const error = useFailureText(shares);
  const sites = useWebsites(projectId);
  const ports = sites.websites.map(({ port }) => port);
  const { copy } = useCopy();
  const copyLink = (link: string) => copy(link, t("Link copied"), t("Copy failed. Try again."));
  const [scope, setScope] = useState<ShareScope>("self");
  const [chosenPort, setChosenPort] = useState<number>();
  const [typedDays, setTypedDays] = useState("7");
  const [menu, setMenu] = useState<"scope" | "port">();
  /** By share. The service tells a link only once. */
  const [links, setLinks] = useState<ReadonlyMap<string, string>>(new Map());
  const port = ports.find((one) => one === chosenPort) ?? ports[0];
  const days = validDays(typedDays);

  const hold = (change: (items: readonly ProjectShare[]) => readonly ProjectShare[]) =>
    shares.setData((held) => ({ items: change(held?.items ?? []) }));
  const creation = useOneAtATime(async () => {
    if (days === null || port === undefined) return;
    try {
      const share = await api.call("preview.CreateShare", {
        project_id: projectId,
        kind: "site",
        port,
        scope,
        expires_in_days: days,
      });
      const { share_id, share_url } = share;
      if (share_url) {
        setLinks((held) => new Map(held).set(share_id, share_url));
        void copyLink(share_url);
      }
      hold((items) => [share, ...items.filter((one) => one.share_id !== share_id)]);
      // Otherwise the new one would pass for the only one.
      if (!shares.data) void shares.reload();
    } catch (failure) {
      showToast(errText(failure));
    }
  });
  // Read anew after a creation: a share that is newer than the clock would seem to last a day longer.
  const now = useNow(MINUTE, !creation.underWay);

  const reload = () => {
    if (!shares.data) void shares.reload();
    if (sites.error) void sites.reload();
  };

  const items = shares.data?.items ?? [];
  const lacksLink = items.some(
    (share) => shareState(share, now) === "active" && !links.has(share.share_id),
  );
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
          title={creation.underWay ? t("Creating…") : t("Create link")}
          disabled={days === null || port === undefined || creation.underWay}
          onPress={creation.run}
        />
        {shares.data && !sites.error ? null : (
          <LoadView error={error ?? sites.error} reload={reload} />
        )}
        {shares.data && items.length === 0 ? <Note inline>{t("No shares yet")}</Note> : null}
        {items.map((share) => (
          <ShareCard
            key={share.share_id}
            share={share}
            link={links.get(share.share_id)}
            now={now}
            onCopy={copyLink}
            onRevoked={(revoked) =>
              hold((held) => held.map((one) => (one.share_id === share.share_id ? revoked : one)))
            }
          />
        ))}
        {lacksLink ? (
          <Note inline>
            {t("Links are shown only when created. Create a new link to copy it again.")}
          </Note>
        ) : null}
      </Stack>
      <ContextMenu
        visible={menu !== undefined}
        title={menu === "port" ? t("Website port") : t("Share scope")}
        onClose={() => setMenu(undefined)}
        items={
          menu === "port"
            ? ports.map((one) => ({
                label: String(one),
                icon: one === port ? "check" : undefined,
                onPress: () => setChosenPort(one),
              }))
            : SHARE_SCOPES.map((one) => ({
                label: t(shareScopeKey(one)),
                icon: one === scope ? "check" : undefined,
                onPress: () => setScope(one),
              }))
        }
      />
    </>
  );
}
