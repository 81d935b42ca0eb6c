import type { RouteRecord } from "@/common/navigation/routeNames";
import { PlaceholderScreen } from "@/common/views/PlaceholderScreen";
import { ChatScreen } from "./chat/ChatScreen";
import { ModelSheet } from "./chat/sheets/model/ModelSheet";
import { PermissionSheet } from "./chat/sheets/permission/PermissionSheet";
import { DesignSystemScreen } from "./design/showcase/DesignSystemScreen";
import { t } from "./i18n/t";
import { NewSessionScreen } from "./newSession/NewSessionScreen";
import { AdminRiskScreen } from "./settings/AdminRiskScreen";
import { SettingsScreen } from "./settings/SettingsScreen";
import { DrawerScreen } from "./shell/drawer/DrawerScreen";
import { HomeScreen } from "./shell/home/HomeScreen";
import { LoginScreen } from "./shell/login/LoginScreen";
import {
  settingsStackForeignRoutes,
  settingsStackRoutes,
  withSettingsStackLinks,
} from "./shell/navigation/settingsRoutes";
import { settingsStack } from "./shell/navigation/settingsStack";
import { SearchScreen } from "./shell/search/SearchScreen";
import { SessionsScreen } from "./shell/sessions/SessionsScreen";

/** Sheets draw their own header. */
const sheet = { headerShown: false, presentation: "formSheet" } as const;

/** The first one of each sign-in state is where the app begins. */
const shellRoutes: readonly RouteRecord[] = [
  {
    name: "Login",
    component: LoginScreen,
    options: { headerShown: false },
    path: "login",
    signedOut: true,
  },
  { name: "Home", component: HomeScreen, options: { title: "", headerShown: false }, path: "" },
  {
    name: "Drawer",
    component: DrawerScreen,
    // It slides by itself.
    options: { headerShown: false, presentation: "transparentModal", animation: "none" },
    path: "drawer",
  },
  {
    name: "Sessions",
    component: SessionsScreen,
    options: () => ({ title: t("Sessions") }),
    path: "sessions",
  },
  {
    name: "Search",
    component: SearchScreen,
    options: () => ({ ...sheet, title: t("Search") }),
    path: "search",
  },
  {
    name: "NewSession",
    component: NewSessionScreen,
    options: () => ({ ...sheet, title: t("New session"), sheetAllowedDetents: [0.6, 1] }),
    path: "new",
  },
];

const chatRoutes: readonly RouteRecord[] = [
  { name: "Chat", component: ChatScreen, options: { title: "" }, path: "chat/:sessionId" },
  {
    name: "ChatModel",
    component: ModelSheet,
    options: () => ({ ...sheet, title: t("Select model"), sheetAllowedDetents: [0.75, 1] }),
  },
  {
    name: "ChatPermission",
    component: PermissionSheet,
    options: () => ({ ...sheet, title: t("Permissions"), sheetAllowedDetents: [0.6, 1] }),
  },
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
  {
    name: "AdminRisk",
    component: AdminRiskScreen,
    options: () => ({
      ...sheet,
      title: t("Turn on admin access?"),
      sheetAllowedDetents: "fitToContents",
    }),
  },
]);

const placeholder: RouteRecord = {
  name: "Placeholder",
  component: PlaceholderScreen,
  options: ({ route }) => ({ title: route.params.title }),
};

/** Every screen of the app. Screens open each other by name; only this table imports them. */
export const routes: readonly RouteRecord[] = [
  ...shellRoutes,
  ...chatRoutes,
  ...settingsRoutes,
  ...workspaceRoutes,
  placeholder,
];
