import { createElement } from "react";
import type { RouteRecord, ScreenProps } from "@/common/navigation/routeNames";
import { PlaceholderScreen } from "@/common/views/PlaceholderScreen";
import { chatScreens } from "./chat/routes";
import { t } from "./i18n/t";
import { newSessionScreens } from "./newSession/routes";
import { settingsHome, settingsScreens } from "./settings/routes";
import { SettingsStack } from "./shell/navigation/SettingsStack";
import {
  settingsStackForeignRoutes,
  settingsStackRoutes,
  withSettingsStackLinks,
} from "./shell/navigation/settingsRoutes";
import { shellScreens } from "./shell/routes";
import { workspaceScreens } from "./workspace/routes";

// The settings' stack is put together here because it holds pages of several folders.
const pages = [
  settingsHome,
  ...settingsStackRoutes(settingsScreens),
  ...settingsStackForeignRoutes([...workspaceScreens, ...shellScreens]),
];

const Settings = ({ route }: ScreenProps<"Settings">) =>
  createElement(SettingsStack, { route, pages });

const settings: RouteRecord = {
  name: "Settings",
  getComponent: () => Settings,
  options: () => ({ title: t("Settings"), headerShown: false, presentation: "modal" }),
};

const placeholder: RouteRecord = {
  name: "Placeholder",
  getComponent: () => PlaceholderScreen,
  options: ({ route }) => ({ title: route.params.title }),
};

/** Every screen of the app. Screens open each other by name; only their folder's table imports them. */
export const routes: readonly RouteRecord[] = [
  ...shellScreens,
  ...newSessionScreens,
  ...chatScreens,
  ...withSettingsStackLinks([settings, ...settingsScreens]),
  ...workspaceScreens,
  placeholder,
];
