/*
 * Shows a project's shares below a form that creates new ones. The cards are drawn from the loaded
 * list: creating and revoking write the returned share into it through `put`, and a reload
 * follows. Links are kept apart from the list, by share id, and last only as long as the page
 * stays mounted. A minute clock feeds the state and day count of the cards.
 */
import { useState } from "react";
import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useAction } from "@/common/load/useAction";
import { useCall } from "@/common/load/useCall";
import { useFailureText } from "@/common/load/useLoad";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useCopy } from "@/common/views/useCopy";
import type { ProjectShare } from "@/core/contract/preview";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { ProjectFeatureProps } from "../featureProps";
import { LoadView, Note, Stack } from "../kit/featureKit";
import { shareState } from "../model/shares";
import { useWebsites } from "../project/useWebsites";
import { ShareCard } from "./ShareCard";
import { ShareForm, type ShareWish } from "./ShareForm";

/** Links that show a project's running website to others for a time. */
export function SharingFeature({ state: projectId }: ProjectFeatureProps) {
  const { t } = useT();
  const { api } = useServices();
  const shares = useCall("preview.ListShares", { project_id: projectId });
  const error = useFailureText(shares);
  useReloadOnFocus(shares.reload);
  const sites = useWebsites(projectId);
  const { copy } = useCopy();
  const copyLink = (link: string) => copy(link, t("Link copied"), t("Copy failed. Try again."));
  /** By share. The service tells a link only once. */
  const [links, setLinks] = useState<ReadonlyMap<string, string>>(new Map());

  /** Puts it into the list, in place of what it was before. */
  const put = (share: ProjectShare) =>
    shares.setData((held) => {
      // Nothing is held if the list failed or is still loading. The share then makes up a list of
      // its own until the reload brings the rest.
      const items = held?.items ?? [];
      // An unknown id goes to the front, a known one keeps its place: with a and b held, putting c
      // gives c, a, b, while a changed b leaves a, b.
      const isNew = items.every(({ share_id }) => share_id !== share.share_id);
      if (isNew) return { items: [share, ...items] };
      return { items: items.map((one) => (one.share_id === share.share_id ? share : one)) };
    });
  const creation = useAction(
    async ({ port, scope, days }: ShareWish) => {
      const share = await api.call("preview.CreateShare", {
        project_id: projectId,
        kind: "site",
        port,
        scope,
        expires_in_days: days,
      });
      // Comes before the check for an address, so that a share without one still gets its card.
      put(share);
      const { share_id, share_url } = share;
      if (!share_url) return;
      // A new Map is needed, because React skips an update that gives it the same object.
      setLinks((held) => new Map(held).set(share_id, share_url));
      void copyLink(share_url);
    },
    // Also after a failure: a link may be there whose reply got lost.
    { after: shares.reload },
  );
  // Read anew after a creation: a share that is newer than the clock would seem to last a day longer.
  const now = useNow(MINUTE, !creation.underWay);

  // One retry serves both loads. Shares are asked for only while none are held, websites only
  // after an error, so what has arrived isn't loaded again.
  const reload = () => {
    if (!shares.data) void shares.reload();
    if (sites.error) void sites.reload();
  };

  const items = shares.data?.items ?? [];
  // One active share without a held link is enough, such as one made on an earlier visit. Other
  // states don't count, since Copy is disabled for them.
  const lacksLink = items.some(
    (share) => shareState(share, now) === "active" && !links.has(share.share_id),
  );
  return (
    <>
      <ShareForm sites={sites} creating={creation.underWay} onCreate={creation.run} />
      <Stack>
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
            onRevoked={put}
            reload={shares.reload}
          />
        ))}
        {lacksLink ? (
          <Note inline>
            {t("Links are shown only when created. Create a new link to copy it again.")}
          </Note>
        ) : null}
      </Stack>
    </>
  );
}
