import { createElement } from "react";
import type { RouteName, RouteRecord, ScreenProps } from "@/common/navigation/routeNames";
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

const settings: RouteRecord<"Settings"> = {
  name: "Settings",
  getComponent: () => Settings,
  options: () => ({ title: t("Settings"), headerShown: false, presentation: "modal" }),
};

const placeholder: RouteRecord<"Placeholder"> = {
  name: "Placeholder",
  getComponent: () => PlaceholderScreen,
  options: ({ route }) => ({ title: route.params.title }),
};

type Listed =
  | (typeof shellScreens | typeof newSessionScreens | typeof chatScreens)[number]
  | (typeof settingsScreens | typeof workspaceScreens)[number]
  | typeof settings
  | typeof settingsHome
  | typeof placeholder;
type Missing = Exclude<RouteName, Listed["name"]>;

/**
 * Every screen of the app. Screens open each other by name; only their folder's table imports them.
 * While a route name has no row in a table, the compiler refuses this and says which.
 */
export const routes: [Missing] extends [never] ? readonly RouteRecord[] : { missing: Missing } = [
  ...shellScreens,
  ...newSessionScreens,
  ...chatScreens,
  ...withSettingsStackLinks([settings, ...settingsScreens]),
  ...workspaceScreens,
  placeholder,
];
