/*
 * Shows one connected account, lets the user reconnect it or switch its tools, and ends the
 * connection on request. ConnectorDetailScreen loads the grants and settles whether there is an
 * account to show; ConnectedAccount then loads what that grant may do and draws the page. Two
 * sources describe the same connection, the grant and its access reply, and the signature stored
 * with the reply tells whether both speak of the same state of the grant. A reconnection hands its
 * new grants up through onGrants, which changes the signature in turn.
 */
import { useEffect, useEffectEvent } from "react";
import { loc } from "@/common/format/loc";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useLatest } from "@/common/load/useLatest";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useReplaceScreen } from "@/common/navigation/useReplaceScreen";
import { LoadPage } from "@/common/views/LoadPage";
import { PageState } from "@/common/views/PageState";
import { DangerFooter } from "@/common/views/pageParts";
import type { ConnectorGrant } from "@/core/contract/connector";
import { Button, confirmAlert, Group, Row, Screen, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ConnectorTools } from "./ConnectorTools";
import { entryOf } from "./catalog";
import { ConnectorHeading, Initials, WaitingGroup, WarningIcon } from "./connectorParts";
import { accessErrorKey, detailNotice, detailSubtitle } from "./connectorTexts";
import { accountOf, connState, grantSig, liveGrant } from "./grantState";
import { useConnectFlow } from "./useConnectFlow";
import { useConnectors } from "./useConnectors";
import type { GrantAccess } from "./useToolSwitch";

/** One connected account: what it may do, and how to renew or end the connection. */
export function ConnectorDetailScreen({ route }: ScreenProps<"ConnectorDetail">) {
  useModalHeader();
  const { connectorId } = route.params;
  const { t } = useT();
  const { data, error, reload, putGrants } = useConnectors();
  // The connection can change while another screen or the browser is in front, so the grants are
  // asked for again on return.
  useReloadOnFocus(reload);
  const grant = liveGrant(data?.grants, connectorId);
  const replace = useReplaceScreen();

  // Gmail is connected on a page of its own, where its tier is chosen.
  const toConnect = data !== undefined && !grant && connectorId === "gmail";
  // Replaces this page instead of stacking the connect page on it, so going back doesn't lead to a
  // detail page without a grant.
  const giveWay = useEffectEvent(() => replace("ConnectorConnect", { connectorId }));
  useEffect(() => {
    if (toConnect) giveWay();
  }, [toConnect]);

  // Must come before the check for a missing grant: Gmail without one would otherwise show
  // "Connector unavailable" until the connect page takes over.
  if (!data || toConnect) return <LoadPage error={data ? null : error} reload={reload} />;
  // Reached by connectors other than Gmail, for example after the account was disconnected
  // elsewhere and the grants were reloaded.
  if (!grant) {
    return (
      <PageState
        grouped
        state="empty"
        icon="client-connector"
        title={t("Connector unavailable")}
        empty={t("Not connected")}
      />
    );
  }
  const entry = entryOf(data.catalog, connectorId);
  // A component of its own, because its hooks need a grant and hooks can't be called after the
  // early returns above.
  return <ConnectedAccount entry={entry} grant={grant} reload={reload} onGrants={putGrants} />;
}

type ConnectedAccountProps = {
  entry: ReturnType<typeof entryOf>;
  grant: ConnectorGrant;
  reload: () => Promise<void>;
  /**
   * Takes the full list of grants that a finished connection brought, not just the one that
   * changed.
   */
  onGrants: (grants: readonly ConnectorGrant[]) => void;
};

function ConnectedAccount({ entry, grant, reload, onGrants }: ConnectedAccountProps) {
  const { provider, name } = entry;
  const isMail = provider === "gmail";
  const texts = useT();
  const { t, tf, errText } = texts;
  const { api } = useServices();
  const close = useCloseScreen();
  const { flow, starting, start, cancel } = useConnectFlow(provider, name, onGrants);
  const { connector_ref } = grant;
  // Changes when the grant is renewed, which is how a reply about the earlier state is recognised
  // below.
  const signature = grantSig(grant);
  const access = useLoadFor(connector_ref || undefined, async (asked): Promise<GrantAccess> => {
    const reply = await api.call("connector.GetConnectorAccess", { connector_ref: asked });
    // Stamps the reply with the signature of the grant for which it was asked, so a later render
    // can tell whether the reply still fits.
    return { ...reply, signature };
  });
  // A renewed grant makes the loaded access outdated even though connector_ref may be the same, so
  // the signature is watched as well.
  useReloadOnChange(access, signature);
  // The disconnect handler waits for the user's answer, during which its own access goes stale;
  // this gives it the current one afterwards.
  const latest = useLatest(access);

  // The access knows better than the grant, until that has been renewed.
  const locked = access.data?.status === "reauth";
  // Say the access was loaded under signature A with status "reauth". If the user reconnects, the
  // grant has signature B, so expired is false and the reconnect notice follows the grant again.
  // The tools stay locked, since locked ignores the signature until a new reply arrives.
  const expired = locked && access.data?.signature === signature;
  // A copy that only the notice uses; the subtitle and the tools' fallback state still read the
  // grant itself.
  const seen: ConnectorGrant = expired ? { ...grant, status: "needs_reauth" } : grant;
  const notice = detailNotice(seen);
  const subtitle = detailSubtitle(provider, grant);
  // With || an empty label also falls back to the account that the grant names.
  const account = access.data?.account?.label || accountOf(grant);

  // Asks first, then revokes, and leaves the page only on success. A failed call keeps the page
  // open and fetches its data again.
  const disconnect = useOneAtATime(async () => {
    const sure = await confirmAlert({
      title: isMail ? t("Disconnect Gmail?") : t("Disconnect account?"),
      message: isMail
        ? t("Your agent won’t be able to send or read mail until you connect again.")
        : t("New tasks will no longer have access to this account."),
      confirm: t("Disconnect"),
      destructive: true,
    });
    if (!sure) return;
    // A tool may have been switched since the question came up.
    const revision = latest.current.data?.revision;
    // Only the revocation is guarded, so a failure to show the toast or to close isn't reported as
    // a failed disconnection.
    try {
      await api.call("connector.Revoke", { connector_ref, revision });
    } catch (error) {
      // Failures with a text of their own get that one, and the rest get the general error text.
      const key = accessErrorKey(error);
      showToast(key ? t(key) : errText(error));
      // Not awaited, so the handler ends at once. The reload of the access matters for the next
      // try, which sends the revision found there.
      void Promise.all([access.reload(), reload()]);
      return;
    }
    showToast(tf("Disconnected {name}", { name }));
    return close();
  });

  return (
    <Screen
      grouped
      refreshControl={<PullToRefresh onRefresh={() => Promise.all([reload(), access.reload()])} />}
    >
      <ConnectorHeading
        entry={entry}
        subtitle={subtitle ? t(subtitle) : loc(entry.summary, texts)}
      />
      {notice && flow?.step === "wait" ? (
        <WaitingGroup onCancel={cancel} footer={t(notice.footer)} />
      ) : null}
      {notice && flow?.step !== "wait" ? (
        <Group footer={flow ? t("Authorization not completed") : t(notice.footer)}>
          <Row
            tone="warning"
            icon={<WarningIcon />}
            title={t(notice.title)}
            wraps
            trailing={
              <Button
                variant="small"
                size="small"
                title={t("Reconnect")}
                disabled={starting}
                onPress={() => start(grant, notice.tier)}
              />
            }
          />
        </Group>
      ) : null}
      {isMail && account ? (
        <Group label={t("Accounts")}>
          <Row icon={<Initials text={account} />} title={account} />
        </Group>
      ) : null}
      <ConnectorTools access={access} state={locked ? "reauth" : connState(grant)} />
      <DangerFooter
        title={t("Disconnect")}
        onPress={disconnect.run}
        note={isMail ? t("Sending email still asks in the conversation.") : undefined}
      />
    </Screen>
  );
}
