import type { RouteRecord } from "@/common/navigation/routeNames";
import { SHEET } from "@/common/navigation/sheet";
import { DesignSystemScreen } from "@/design/showcase/DesignSystemScreen";
import { t } from "@/i18n/t";
import { AdminRiskScreen } from "./pages/AdminRiskScreen";
import { SettingsScreen } from "./pages/SettingsScreen";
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
export const settingsScreens: readonly RouteRecord[] = [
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
    name: "UsageAnalytics",
    getComponent: () => UsageAnalyticsScreen,
    options: () => ({ title: t("Usage analytics") }),
    path: "settings/usage",
  },
  {
    name: "DesignSystem",
    getComponent: () => DesignSystemScreen,
    options: { title: "Design System" },
    path: "design-system",
  },
];
