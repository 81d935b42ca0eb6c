import type { RouteRecord } from "@/common/routeNames";
import { ChatScreen } from "./chat/ChatScreen";
import { DesignSystemScreen } from "./design/showcase/DesignSystemScreen";
import { t } from "./i18n/t";
import { SettingsScreen } from "./settings/SettingsScreen";
import { LoginScreen } from "./shell/login/LoginScreen";
import {
  settingsStackForeignRoutes,
  settingsStackRoutes,
  withSettingsStackLinks,
} from "./shell/navigation/settingsRoutes";
import { settingsStack } from "./shell/navigation/settingsStack";

/** The first one of each sign-in state is where the app begins. */
const shellRoutes: readonly RouteRecord[] = [
  {
    name: "Login",
    component: LoginScreen,
    options: { headerShown: false },
    path: "login",
    signedOut: true,
  },
];

const chatRoutes: readonly RouteRecord[] = [
  { name: "Chat", component: ChatScreen, options: { title: "" }, path: "chat/:sessionId" },
];

const workspaceRoutes: readonly RouteRecord[] = [];

const settingsPages: readonly RouteRecord[] = [
  {
    name: "DesignSystem",
    component: DesignSystemScreen,
    options: { title: "Design System" },
    path: "design-system",
  },
];

const settingsRoutes = withSettingsStackLinks([
  {
    name: "Settings",
    component: settingsStack(SettingsScreen, [
      ...settingsStackRoutes(settingsPages),
      ...settingsStackForeignRoutes(workspaceRoutes),
    ]),
    options: () => ({ title: t("Settings"), headerShown: false, presentation: "modal" }),
  },
  ...settingsPages,
]);

/** Every screen of the app. Screens open each other by name; only this table imports them. */
export const routes: readonly RouteRecord[] = [
  ...shellRoutes,
  ...settingsRoutes,
  ...chatRoutes,
  ...workspaceRoutes,
];
