/*
 * Lists the connectors by group and shows for each whether it is connected, being connected or has
 * failed. The screen loads catalogue and grants once and hands each row its own grant; the row
 * adds the attempt from the connect flows that the screens share. A finished attempt returns its
 * grants through putGrants, so the list changes without another load. Rows either open a page or
 * connect in place, depending on the connector and its grant.
 */
import { msgText } from "@/common/format/keyedMsg";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { LoadPage } from "@/common/views/LoadPage";
import type { ConnectorEntry, ConnectorGrant } from "@/core/contract/connector";
import { Button, Caption, Group, Row, Screen } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import { groupCatalog } from "./catalog";
import { ConnectorLogo } from "./connectorParts";
import { connectFailKey, rowSub } from "./connectorTexts";
import { hasManage, liveGrant } from "./grantState";
import { useConnectFlow } from "./useConnectFlow";
import { useConnectors } from "./useConnectors";
import { connectFlows } from "./userConnectFlows";

/** All outside accounts that can be connected, and how each stands. */
export function ConnectorsScreen() {
  useModalHeader();
  const { t } = useT();
  const flows = useSignedInService(connectFlows);
  // Freshly loaded grants also tidy the shared attempts: a failure is dropped once its provider
  // has an active grant, for example one made on another device.
  const connectors = useConnectors(({ grants }) => flows.clearStale(grants));
  const { data, error, reload, putGrants } = connectors;
  useReloadOnFocus(reload);

  // Only a first load that fails takes up the page; once there is data, the list stays in view
  // during later reloads.
  if (!data) return <LoadPage error={error} reload={reload} />;
  // Splits the entries but keeps the catalogue's order within each group. A group that ends up
  // empty is left out below, label included.
  const { code, mail, app } = groupCatalog(data.catalog);
  const groups = [
    { label: t("Code"), entries: code },
    {
      label: t("Mail"),
      entries: mail,
      footer: t("Your agent always shows an email and waits for your OK before sending it."),
    },
    {
      label: t("Apps"),
      entries: app,
      footer: t(
        "Account authorization is separate from plugins. New tasks use the connected account.",
      ),
    },
  ];
  return (
    <Screen grouped refreshControl={<PullToRefresh onRefresh={reload} />}>
      {groups.map(({ label, entries, footer }) =>
        entries.length > 0 ? (
          <Group key={label} label={label} footer={footer}>
            {entries.map((entry) => (
              <ConnectorRow
                key={entry.provider}
                entry={entry}
                grant={liveGrant(data.grants, entry.provider)}
                onGrants={putGrants}
              />
            ))}
          </Group>
        ) : null,
      )}
    </Screen>
  );
}

type ConnectorRowProps = {
  entry: ConnectorEntry;
  grant?: ConnectorGrant;
  /**
   * Receives the whole list, as the new grants replace the loaded ones for all rows.
   */
  onGrants: (grants: readonly ConnectorGrant[]) => void;
};

function ConnectorRow({ entry, grant, onGrants }: ConnectorRowProps) {
  const { provider, name } = entry;
  const texts = useT();
  const navigation = useNavigation();
  const { flow, starting, start, cancel } = useConnectFlow(provider, name, onGrants);
  // Weighs the grant and the attempt together, so the line can tell of a wait or a failure before
  // any grant exists.
  const { msg, warn } = rowSub(provider, grant, flow);
  const isMail = provider === "gmail";
  // Common to both kinds of row, so a connector looks the same before and after it is connected.
  const shared = {
    icon: <ConnectorLogo entry={entry} />,
    title: name,
    sub: msgText(msg, texts),
    subTone: warn ? ("warning" as const) : undefined,
    subMono: isMail,
  };
  // Gmail goes to a page even when it isn't connected, because its access tier has to be chosen
  // before the start. Other connectors have nothing to choose and get a button right here.
  if (isMail || hasManage(grant)) {
    // Gmail without a manageable grant opens ConnectorConnect; GitHub with one opens
    // ConnectorDetail.
    const page = hasManage(grant) ? "ConnectorDetail" : "ConnectorConnect";
    return <Row {...shared} onPress={() => navigation.navigate(page, { connectorId: provider })} />;
  }
  // From here on the row is never Gmail and has no manageable grant, so start is called without a
  // tier.
  const { t } = texts;
  return (
    <Row
      {...shared}
      below={
        flow?.step === "fail" ? <Caption>{t(connectFailKey(flow.reason, provider))}</Caption> : null
      }
      trailing={
        flow?.step === "wait" ? (
          <Button variant="outline" size="small" title={t("Cancel")} onPress={cancel} />
        ) : (
          <Button
            variant="small"
            size="small"
            title={t("Connect")}
            label={texts.tf("Connect {name}", { name })}
            disabled={starting}
            onPress={() => start(grant)}
          />
        )
      }
    />
  );
}
