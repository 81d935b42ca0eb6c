/*
 * Shows the page on which one connector is connected and leaves it for ConnectorDetail once a
 * usable grant is there. useConnectors supplies the catalogue and grants, while useConnectFlow
 * supplies the attempt for the same connector and puts the fresh grants back through putGrants.
 * The attempt decides what is drawn: a waiting group while the browser is open, otherwise the
 * connect button, with a warning above it if the last attempt failed. Gmail additionally gets a
 * choice of access tier, which is handed to start.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { View } from "react-native";
import { loc } from "@/common/format/loc";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useReplaceScreen } from "@/common/navigation/useReplaceScreen";
import { LoadPage } from "@/common/views/LoadPage";
import { Button, Group, Inset, OptionRow, Row, Screen } from "@/design";
import { useT } from "@/i18n/useT";
import { entryOf } from "./catalog";
import { ConnectorHeading, WaitingGroup, WarningIcon } from "./connectorParts";
import { connectFailKey, GMAIL_TIERS } from "./connectorTexts";
import { defaultTier, hasManage, liveGrant } from "./grantState";
import { useConnectFlow } from "./useConnectFlow";
import { useConnectors } from "./useConnectors";

/** Connects one account, and gives way to its page once that is done. */
export function ConnectorConnectScreen({ route }: ScreenProps<"ConnectorConnect">) {
  useModalHeader();
  const { connectorId } = route.params;
  const texts = useT();
  const { t, tf } = texts;
  const { data, error, reload, putGrants } = useConnectors();
  // Yields an entry even before the catalogue has loaded, so the hook below has a name from the
  // first render on.
  const entry = entryOf(data?.catalog, connectorId);
  const grant = liveGrant(data?.grants, connectorId);
  const { flow, starting, start, cancel } = useConnectFlow(connectorId, entry.name, putGrants);
  // Stays undefined until the user presses an option, so the preselected tier can still follow the
  // attempt and the grant as they load.
  const [picked, setPicked] = useState<string>();
  const replace = useReplaceScreen();

  // An attempt that waits or has failed keeps the page open even if a grant is there. After a
  // success the grants arrive first and the attempt is removed next, and only then does this turn
  // true.
  const connected = hasManage(grant) && !flow;
  // As an effect event this reads the current connectorId and replace without making them
  // dependencies, so the effect below runs on a change of connected only.
  const giveWay = useEffectEvent(() => replace("ConnectorDetail", { connectorId }));
  useEffect(() => {
    if (connected) giveWay();
  }, [connected]);

  // Also covers the render between being connected and the replacement, so the connect button
  // doesn't flash up for an account that is already there.
  if (!data || connected) return <LoadPage error={data ? null : error} reload={reload} />;

  const isMail = connectorId === "gmail";
  // The user's own choice wins, then the tier of the current attempt, then the grant's default.
  // With nothing pressed and an attempt started with "read_send", that tier stays selected. Other
  // connectors pass undefined to start.
  const tier = isMail ? (picked ?? flow?.tier ?? defaultTier(grant)) : undefined;
  const connect = isMail ? t("Connect Gmail") : tf("Connect {name}", { name: entry.name });
  const subtitle = isMail
    ? t(
        "Let your agent draft and send email for you. Every email waits for your OK before it’s sent.",
      )
    : loc(entry.summary, texts);
  return (
    <Screen grouped>
      <ConnectorHeading entry={entry} subtitle={subtitle} />
      {flow?.step === "wait" ? (
        <WaitingGroup
          onCancel={cancel}
          footer={
            isMail
              ? t("Finish signing in to Google in your browser, then come back here.")
              : t("Finish signing in in your browser, then come back here.")
          }
        />
      ) : (
        <>
          {flow ? (
            <Group footer={t(connectFailKey(flow.reason, connectorId))}>
              <Row tone="warning" icon={<WarningIcon />} title={t("Authorization not completed")} />
            </Group>
          ) : null}
          {isMail ? (
            <View role="radiogroup" aria-label={t("Access")}>
              <Group
                label={t("Access")}
                footer={t("Either way, your agent asks in the chat before sending anything.")}
              >
                {GMAIL_TIERS.map(({ value, title, sub }) => (
                  <OptionRow
                    key={value}
                    title={t(title)}
                    sub={t(sub)}
                    selected={value === tier}
                    onPress={() => setPicked(value)}
                  />
                ))}
              </Group>
            </View>
          ) : null}
          <Inset top>
            <Button
              block
              title={flow ? t("Try again") : connect}
              disabled={starting}
              onPress={() => start(grant, tier)}
            />
          </Inset>
        </>
      )}
    </Screen>
  );
}
