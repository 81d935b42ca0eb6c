import type { RouteRecord } from "@/common/navigation/routeNames";
import { t } from "@/i18n/t";
import { ConnectorConnectScreen } from "./connectors/ConnectorConnectScreen";
import { ConnectorDetailScreen } from "./connectors/ConnectorDetailScreen";
import { ConnectorsScreen } from "./connectors/ConnectorsScreen";
import { IntegrationsScreen } from "./library/IntegrationsScreen";
import { LIB_META, libKind } from "./library/libraryItems";
import { PluginsScreen } from "./library/PluginsScreen";

const libraryTitle = (kind: unknown) => t(LIB_META[libKind(kind)].title);

/** The cloud computer, schedules, connectors and their like. */
export const workspaceScreens: readonly RouteRecord[] = [
  {
    name: "Connectors",
    getComponent: () => ConnectorsScreen,
    options: () => ({ title: t("Connectors") }),
    path: "connectors",
  },
  // The names of these two stand on their pages.
  { name: "ConnectorDetail", getComponent: () => ConnectorDetailScreen, options: { title: "" } },
  { name: "ConnectorConnect", getComponent: () => ConnectorConnectScreen, options: { title: "" } },
  {
    name: "Plugins",
    getComponent: () => PluginsScreen,
    options: ({ route }) => ({ title: libraryTitle(route.params?.kind) }),
  },
  {
    name: "Integrations",
    getComponent: () => IntegrationsScreen,
    options: ({ route }) => ({
      title: route.params?.tab ? libraryTitle(route.params.tab) : t("Cloud shared capabilities"),
    }),
    path: "integrations",
  },
];
