/*
 * Draws the settings home: links to the other pages, the look of the app, the devices and the
 * sign-out. The model config and the connector grants are loaded here only to mark their rows, and
 * both are read again on focus, so that a mark can go once the user has dealt with the matter on
 * the page behind it. The plan comes from one value that feeds the banner, the page it opens and
 * the device rows, so these can't disagree about it.
 */
import { useStore } from "zustand";
import { useAction } from "@/common/load/useAction";
import { useCall } from "@/common/load/useCall";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { APP_VERSION } from "@/config/appVersion";
import { BRAND } from "@/config/brand";
import { connectorNeedingAttention } from "@/data/connectors/grants";
import { shellFeed } from "@/data/feed/shellFeed";
import { Group, Row, Screen, Tag } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices, useSignedInService } from "@/services/useServices";
import { LinkGroup } from "../kit/LinkGroup";
import { DangerAction, FinePrint } from "../kit/pageFoot";
import { RowValue } from "../kit/rowValues";
import { ToastPage } from "../kit/ToastPage";
import { useCloseButton } from "../kit/useCloseButton";
import { usePlus } from "../kit/usePlus";
import { PlusBanner } from "../plan/PlusBanner";
import { planPage } from "../plan/plusGate";
import { plusView } from "../plan/plusView";
import { AppearanceTiles } from "./appearance/AppearanceTiles";
import { FAMILY_NAMES, LOCALE_NAMES } from "./appearance/appearanceNames";
import { PaletteSwatch } from "./appearance/PaletteSwatch";
import { usePreferences } from "./appearance/usePreferences";
import { useDeviceRows } from "./devices/useDeviceRows";

/**
 * The way to every settings page, with what needs attention. What can't be loaded is left out here
 * without a word: the pages themselves say what is wrong.
 */
export function SettingsScreen() {
  const { t, tf, zhEn } = useT();
  const { platform } = useServices();
  const navigation = useNavigation();
  const { locale, mode, family, setLook } = usePreferences();
  useModalHeader();
  useCloseButton(() => navigation.goBack());

  const models = useCall("account.GetModelConfig", {});
  const connectors = useCall("connector.ListGrants", {});
  useReloadOnFocus(() => {
    void models.reload();
    void connectors.reload();
  });
  // The service is told first, which may take seconds.
  const signOut = useAction(() => platform.auth.signOut());
  const { view } = usePlus();
  // Until the plan is there the last known one keeps its place, lest all below it jump.
  const known = useStore(useSignedInService(shellFeed).store, (state) => state.subscription);
  // The loaded view wins. Until there is one, plusView turns the feed's subscription into the same
  // shape, so nothing below has to know which of the two it got. With neither, this is empty, and
  // whatever takes it must cope with that.
  const plus = view ?? (known && plusView(known, undefined));
  // Without a known plan the state is undefined, and planPage must still name a page for it.
  const openPlan = () => navigation.navigate(planPage(plus?.state));
  const devices = useDeviceRows(plus, {
    // A plan in the state "failed" leads to the plan's page instead of the computer's. In any
    // other state, and while no plan is known, the press opens SettingsComputer.
    onCloud: () =>
      plus?.state === "failed" ? openPlan() : navigation.navigate("SettingsComputer"),
    onDevice: (machineId) => navigation.navigate("Devices", { machineId }),
  });

  // One subscription in "needs_reauth" is enough: of three, a single one puts the tag on the row.
  // Without data this is undefined and the row stays plain.
  const needsSignIn = models.data?.subscriptions?.some(({ state }) => state === "needs_reauth");
  const version = `${zhEn(BRAND.productName)} · ${APP_VERSION}`;
  // What this returns is put into the row's text as the name, so it must be fit to show. Nothing
  // returned means no text at the end of the row.
  const connector = connectorNeedingAttention(connectors.data?.grants);

  // The three integration links share the route Plugins and differ only in the param "kind", so a
  // change to that route's params touches all three. The devices' group is left out as a whole
  // when there are no rows, lest its label stand over nothing. The sign-out button is disabled
  // while a sign-out is under way, as that can take a while and a second press would ask for
  // another.
  return (
    <ToastPage>
      <Screen grouped>
        <PlusBanner view={plus} onPress={openPlan} />
        <LinkGroup
          label={t("Account")}
          links={[
            { to: "SettingsAccount", icon: "person", title: t("Your account") },
            {
              to: "ModelsKeys",
              icon: "key",
              title: t("Models & keys"),
              trailing: needsSignIn ? <Tag tone="warn" label={t("check")} /> : undefined,
            },
            {
              to: "Connectors",
              icon: "client-connector",
              title: t("Connectors"),
              trailing: connector ? (
                <RowValue tone="warning">
                  {tf("{name} needs attention", { name: connector })}
                </RowValue>
              ) : undefined,
            },
            { to: "UsageAnalytics", icon: "pulse", title: t("Usage analytics") },
          ]}
        />
        <LinkGroup
          label={t("Integrations")}
          links={[
            {
              to: "Plugins",
              params: { kind: "plugins" },
              icon: "client-plugin",
              title: t("Plugins"),
            },
            {
              to: "Plugins",
              params: { kind: "skills" },
              icon: "client-skills",
              title: t("Skills"),
            },
            { to: "Plugins", params: { kind: "mcp" }, icon: "client-mcp", title: "MCP" },
          ]}
        />
        <LinkGroup
          label={t("App")}
          links={[
            { to: "SettingsGeneral", icon: "gear", title: t("General") },
            {
              to: "SettingsLanguage",
              icon: "globe",
              title: t("Language"),
              value: LOCALE_NAMES[locale],
            },
          ]}
        />
        <Group label={t("Appearance")}>
          <AppearanceTiles
            value={mode}
            family={family}
            onChange={(next) => setLook({ mode: next })}
          />
          <Row
            icon={<PaletteSwatch family={family} size={20} />}
            title={t("Color theme")}
            value={zhEn(FAMILY_NAMES[family].name)}
            onPress={() => navigation.navigate("SettingsPalette")}
          />
        </Group>
        {devices.length > 0 ? <Group label={t("Devices")}>{devices}</Group> : null}
        <DangerAction
          title={signOut.underWay ? t("Signing out…") : t("Sign out")}
          disabled={signOut.underWay}
          onPress={signOut.run}
        />
        <FinePrint>{version}</FinePrint>
      </Screen>
    </ToastPage>
  );
}
