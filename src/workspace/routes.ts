import type { RouteRecord } from "@/common/navigation/routeNames";
import { SHEET } from "@/common/navigation/sheet";
import { UNTITLED } from "@/common/navigation/untitled";
import { t } from "@/i18n/t";
import { AssistantSheet } from "./assistant/AssistantSheet";
import { ComputerScreen } from "./computer/ComputerScreen";
import { LiveScreen } from "./computer/LiveScreen";
import { LiveSheet } from "./computer/LiveSheet";
import { ConnectorConnectScreen } from "./connectors/ConnectorConnectScreen";
import { ConnectorDetailScreen } from "./connectors/ConnectorDetailScreen";
import { ConnectorsScreen } from "./connectors/ConnectorsScreen";
import { CapabilitiesScreen } from "./features/CapabilitiesScreen";
import { featureTitle } from "./features/model/capabilities";
import { WorkspaceFeatureScreen } from "./features/WorkspaceFeatureScreen";
import { ImportsScreen } from "./imports/ImportsScreen";
import { IntegrationsScreen } from "./library/IntegrationsScreen";
import { LIB_META, libKind } from "./library/libraryItems";
import { PluginsScreen } from "./library/PluginsScreen";
import { ScheduleEditScreen } from "./schedules/ScheduleEditScreen";
import { SchedulesScreen } from "./schedules/SchedulesScreen";
import { ConflictScreen } from "./sync/ConflictScreen";
import { SyncScreen } from "./sync/SyncScreen";
import { UploadScreen } from "./upload/UploadScreen";

const libraryTitle = (kind: unknown) => t(LIB_META[libKind(kind)].title);

/** The cloud computer, schedules, connectors and their like. */
export const workspaceScreens = [
  {
    name: "Computer",
    getComponent: () => ComputerScreen,
    options: () => ({ title: t("Cloud computer") }),
    path: "computer",
  },
  // No path: no link may take control.
  {
    name: "Live",
    getComponent: () => LiveScreen,
    options: { presentation: "fullScreenModal", headerShown: false },
  },
  {
    name: "LiveSheet",
    getComponent: () => LiveSheet,
    options: () => ({
      ...SHEET,
      title: t("Cloud computer"),
      sheetAllowedDetents: "fitToContents",
      sheetGrabberVisible: false,
    }),
  },
  {
    name: "Connectors",
    getComponent: () => ConnectorsScreen,
    options: () => ({ title: t("Connectors") }),
    path: "connectors",
  },
  { name: "ConnectorDetail", getComponent: () => ConnectorDetailScreen, options: UNTITLED },
  { name: "ConnectorConnect", getComponent: () => ConnectorConnectScreen, options: UNTITLED },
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
  {
    name: "Upload",
    getComponent: () => UploadScreen,
    options: () => ({
      ...SHEET,
      title: t("Upload files"),
      sheetAllowedDetents: "fitToContents",
      sheetGrabberVisible: false,
    }),
  },
  {
    name: "Schedules",
    getComponent: () => SchedulesScreen,
    options: () => ({ title: t("Schedules") }),
    path: "schedules",
  },
  {
    name: "ScheduleEdit",
    getComponent: () => ScheduleEditScreen,
    options: () => ({
      ...SHEET,
      title: t("Schedule"),
      sheetAllowedDetents: [0.92],
      sheetGrabberVisible: false,
      movesByHeader: true,
    }),
  },
  {
    name: "Sync",
    getComponent: () => SyncScreen,
    options: () => ({ title: t("Sync & devices") }),
    path: "sync",
  },
  // No path: it opens over home or the menu.
  {
    name: "Assistant",
    getComponent: () => AssistantSheet,
    options: () => ({
      ...SHEET,
      title: t("Assistant"),
      sheetAllowedDetents: [0.92],
      sheetGrabberVisible: false,
      movesByHeader: true,
    }),
  },
  {
    name: "Conflict",
    getComponent: () => ConflictScreen,
    options: () => ({ title: t("Resolve conflicts") }),
  },
  {
    name: "Capabilities",
    getComponent: () => CapabilitiesScreen,
    options: () => ({ title: t("Cloud capabilities") }),
    path: "capabilities",
  },
  {
    name: "WorkspaceFeature",
    getComponent: () => WorkspaceFeatureScreen,
    options: ({ route }) => ({ title: t(featureTitle(route.params.featureId)) }),
  },
  {
    name: "Imports",
    getComponent: () => ImportsScreen,
    options: () => ({ title: t("Import sessions") }),
    path: "imports",
  },
] satisfies RouteRecord[];
