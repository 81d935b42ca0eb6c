import type { RouteRecord } from "@/common/navigation/routeNames";
import { SHEET } from "@/common/navigation/sheet";
import { UNTITLED } from "@/common/navigation/untitled";
import { DesignSystemScreen } from "@/design/showcase/DesignSystemScreen";
import { t } from "@/i18n/t";
import { AddModelsScreen } from "./models/AddModelsScreen";
import { KeyEditorScreen } from "./models/keyEditor/KeyEditorScreen";
import { KeyModelsScreen } from "./models/keyEditor/KeyModelsScreen";
import { KeyProviderScreen } from "./models/keyEditor/KeyProviderScreen";
import { ModelsKeysScreen } from "./models/ModelsKeysScreen";
import { PlusModelsScreen } from "./models/PlusModelsScreen";
import { SubscriptionAddScreen } from "./models/subscriptions/SubscriptionAddScreen";
import { SubscriptionDetailScreen } from "./models/subscriptions/SubscriptionDetailScreen";
import { UsagePriorityScreen } from "./models/UsagePriorityScreen";
import { NotificationSettingsScreen } from "./notifications/NotificationSettingsScreen";
import { AccountScreen } from "./pages/account/AccountScreen";
import { AdminRiskScreen } from "./pages/adminRisk/AdminRiskScreen";
import {
  DisplayModeScreen,
  LanguageScreen,
  PaletteScreen,
} from "./pages/appearance/appearancePages";
import { DeviceScreen } from "./pages/devices/DeviceScreen";
import { GeneralScreen } from "./pages/GeneralScreen";
import { SettingsScreen } from "./pages/SettingsScreen";
import { CloudPlanScreen } from "./plan/CloudPlanScreen";
import { ComputerSettingsScreen } from "./plan/ComputerSettingsScreen";
import { PlusEntryScreen } from "./plan/PlusEntryScreen";
import { PlusManageScreen } from "./plan/PlusManageScreen";
import { PlusReadyScreen } from "./plan/PlusReadyScreen";
import { UsageAnalyticsScreen } from "./usage/UsageAnalyticsScreen";

/** The first page of the stack inside the route "Settings". The root stack has no copy of it. */
export const settingsHome: RouteRecord<"SettingsHome"> = {
  name: "SettingsHome",
  getComponent: () => SettingsScreen,
  options: () => ({ title: t("Settings") }),
};

/**
 * A page opens inside the settings' stack when it is opened from there, and over any other screen
 * otherwise. A path that begins with "settings/" leads into the stack.
 */
export const settingsScreens = [
  {
    name: "SettingsAccount",
    getComponent: () => AccountScreen,
    options: () => ({ title: t("Your account") }),
    path: "settings/account",
  },
  {
    name: "SettingsProfile",
    getComponent: () => AccountScreen,
    options: () => ({ title: t("Your account") }),
  },
  {
    name: "SettingsGeneral",
    getComponent: () => GeneralScreen,
    options: () => ({ title: t("General") }),
    path: "settings/general",
  },
  {
    name: "NotificationSettings",
    getComponent: () => NotificationSettingsScreen,
    options: () => ({ title: t("System notifications") }),
  },
  {
    name: "SettingsLanguage",
    getComponent: () => LanguageScreen,
    options: () => ({ title: t("Language") }),
  },
  {
    name: "SettingsPalette",
    getComponent: () => PaletteScreen,
    options: () => ({ title: t("Color theme") }),
  },
  {
    name: "SettingsDisplay",
    getComponent: () => DisplayModeScreen,
    options: () => ({ title: t("Display mode") }),
  },
  {
    name: "ModelsKeys",
    getComponent: () => ModelsKeysScreen,
    options: () => ({ title: t("Models & keys") }),
    path: "settings/models",
  },
  {
    name: "PlusModels",
    getComponent: () => PlusModelsScreen,
    options: () => ({ title: t("Plus models"), fullScreenGestureEnabled: false }),
  },
  {
    name: "AddModels",
    getComponent: () => AddModelsScreen,
    options: () => ({ title: t("Add models") }),
  },
  {
    name: "UsagePriority",
    getComponent: () => UsagePriorityScreen,
    options: () => ({ title: t("Usage priority") }),
  },
  {
    name: "Devices",
    getComponent: () => DeviceScreen,
    options: () => ({ title: t("Device") }),
  },
  {
    name: "AdminRisk",
    getComponent: () => AdminRiskScreen,
    options: () => ({
      ...SHEET,
      title: t("Turn on admin access?"),
      sheetAllowedDetents: "fitToContents",
    }),
  },
  {
    name: "SubscriptionDetail",
    getComponent: () => SubscriptionDetailScreen,
    options: UNTITLED,
  },
  {
    name: "SubscriptionAdd",
    getComponent: () => SubscriptionAddScreen,
    options: () => ({ title: t("Add subscription") }),
  },
  {
    name: "KeyEditor",
    getComponent: () => KeyEditorScreen,
    // An existing key's page takes its name once that is loaded.
    options: ({ route }) => ({
      ...(route.params?.byokId ? UNTITLED : { title: t("Add API key") }),
      fullScreenGestureEnabled: false,
    }),
  },
  {
    name: "KeyProvider",
    getComponent: () => KeyProviderScreen,
    options: () => ({ title: t("Provider") }),
  },
  {
    name: "KeyModels",
    getComponent: () => KeyModelsScreen,
    options: () => ({ title: t("Add models") }),
  },
  {
    name: "UsageAnalytics",
    getComponent: () => UsageAnalyticsScreen,
    options: () => ({ title: t("Usage analytics"), fullScreenGestureEnabled: false }),
    path: "settings/usage",
  },
  {
    name: "SettingsComputer",
    getComponent: () => ComputerSettingsScreen,
    options: () => ({ title: t("Cloud computer") }),
    path: "settings/computer",
  },
  {
    name: "CloudPlan",
    getComponent: () => CloudPlanScreen,
    options: () => ({ title: t("Cloud computer plan") }),
  },
  {
    name: "PlusManage",
    getComponent: () => PlusManageScreen,
    options: { title: "Plus" },
    path: "settings/plus",
  },
  {
    name: "PlusEntry",
    getComponent: () => PlusEntryScreen,
    options: { title: "Plus", headerTitle: () => null, presentation: "modal" },
    path: "plus",
  },
  {
    name: "PlusReady",
    getComponent: () => PlusReadyScreen,
    options: { title: "Plus", headerTitle: () => null, gestureEnabled: false },
  },
  {
    name: "DesignSystem",
    getComponent: () => DesignSystemScreen,
    options: { title: "Design System" },
    path: "design-system",
  },
] satisfies RouteRecord[];
