import { StyleSheet, Text, View } from "react-native";
import { useCall } from "@/common/load/useCall";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { HarnessManifest } from "@/core/contract/catalog";
import type { Environment } from "@/core/contract/lifecycle";
import { harnessIcon, harnessLabel } from "@/data/models/harnesses";
import { Button, Group, Inset, LiveDot, Mono, Row, RowIcon, Screen, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { IconTile } from "../kit/heroMedia";
import { PageHero } from "../kit/PageHero";
import { RowValue } from "../kit/rowValues";
import { ToastPage } from "../kit/ToastPage";
import { UnloadedPage } from "../kit/UnloadedPage";
import { usePlus } from "../kit/usePlus";
import { AdminAccessRow } from "./AdminAccessRow";
import { envOnline, storageUsage } from "./adminAccess";
import { currentPlan, tierLine } from "./planRecords";
import { FactRow, PeriodRow } from "./planRows";
import { plusOn, setupText } from "./plusView";
import { SpecsCard } from "./SpecsCard";
import { useCloud } from "./useCloud";

/** The user's cloud computer: whether it runs, how large it is, and what the agent may do there. */
export function ComputerSettingsScreen() {
  useModalHeader();
  const { t } = useT();
  const navigation = useNavigation();
  const cloud = useCloud();
  const { view, detail } = usePlus();
  // The computer is there once its setup has ended.
  useReloadOnChange(cloud, view?.state === "provisioning");
  const { data: manifests } = useCall("catalog.ListManifests", {});
  const held = cloud.data;
  if (!held) return <UnloadedPage load={cloud} />;
  const { env } = held;
  const region = env?.region_display || env?.region;
  const plan = detail?.plan;
  const tier = tierLine(currentPlan(plan, view?.state));
  // When a setup ends, the computer's record comes after the plan's. One that fails later on is offline.
  const setup =
    setupText(view?.state) ?? (env?.state === "provisioning" ? setupText(env.state) : undefined);
  return (
    <ToastPage>
      <Screen grouped>
        <PageHero
          variant="vm"
          media={<IconTile name="client-computer" tone="accent" />}
          title={t("Cloud computer")}
          sub={setup ? t(setup) : env ? <Standing env={env} tier={tier} /> : t("Not set up")}
        />
        {env ? (
          <>
            <SpecsCard
              cpu={plan?.vcpu}
              ram={plan?.memory_gib}
              disk={plan?.disk_gib}
              storage={storageUsage(env.storage)}
            />
            <Group>
              <AdminAccessRow cloud={cloud} held={held} />
            </Group>
            <Harnesses items={manifests?.items} />
            <Group label={t("Subscription")}>
              <Row
                title={t("Plan tier")}
                trailing={tier ? <RowValue variant="account">{tier}</RowValue> : undefined}
                chevron
                onPress={() => navigation.navigate("CloudPlan")}
              />
              {region ? (
                <FactRow title={t("Region")} value={region} mono={!env?.region_display} />
              ) : null}
              {view?.renewsAt ? <PeriodRow view={view} /> : null}
            </Group>
          </>
        ) : view && plusOn(view) && view.state !== "provisioning" ? (
          <Inset top>
            <Button
              block
              title={t("Get a cloud computer")}
              onPress={() => navigation.navigate("PlusManage")}
            />
          </Inset>
        ) : null}
      </Screen>
    </ToastPage>
  );
}

function Standing({ env, tier }: { env: Environment; tier: string }) {
  const { t } = useT();
  const { color, type } = useTheme();
  const online = envOnline(env);
  return (
    <View style={styles.standing}>
      <LiveDot tone={online ? "ok" : "off"} />
      <Text style={[type.caption, { color: color.textTertiary }]}>
        {[online ? t("Online") : t("Offline"), tier].filter(Boolean).join(" · ")}
      </Text>
    </View>
  );
}

/** The programs that agents run in, as the service has them now. */
function Harnesses({ items = [] }: { items: readonly HarnessManifest[] | undefined }) {
  const { t } = useT();
  const published = items.filter(({ status }) => status === "published");
  if (published.length === 0) return null;
  return (
    <Group label={t("Harnesses")}>
      {published.map(({ manifest_id, harness, version }) => (
        <Row
          key={manifest_id ?? harness}
          icon={<RowIcon name={harnessIcon(harness)} />}
          title={harnessLabel(harness)}
          trailing={<Mono>{version}</Mono>}
        />
      ))}
    </Group>
  );
}

const styles = StyleSheet.create({
  standing: { flexDirection: "row", alignItems: "center", gap: 6 },
});
