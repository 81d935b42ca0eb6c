import type { RouteRecord } from "@/common/navigation/routeNames";
import { SHEET } from "@/common/navigation/sheet";
import { UNTITLED } from "@/common/navigation/untitled";
import { t } from "@/i18n/t";
import { DrawerScreen } from "./drawer/DrawerScreen";
import { HomeScreen } from "./home/HomeScreen";
import { LoginScreen } from "./login/LoginScreen";
import { NotificationsScreen } from "./notifications/inbox/NotificationsScreen";
import { MoveProjectScreen } from "./projects/MoveProjectScreen";
import { NewProjectScreen } from "./projects/NewProjectScreen";
import { ProjectScreen } from "./projects/ProjectScreen";
import { ProjectsScreen } from "./projects/ProjectsScreen";
import { SearchScreen } from "./search/SearchScreen";
import { SessionsScreen } from "./sessions/SessionsScreen";

/** The app begins with the first route that the sign-in state allows, so login and home stay on top. */
export const shellScreens = [
  {
    name: "Login",
    getComponent: () => LoginScreen,
    options: { headerShown: false },
    path: "login",
    signedOut: true,
  },
  {
    name: "Home",
    getComponent: () => HomeScreen,
    options: { title: "", headerShown: false },
    path: "",
  },
  {
    name: "Drawer",
    getComponent: () => DrawerScreen,
    // It slides by itself.
    options: { headerShown: false, presentation: "transparentModal", animation: "none" },
    path: "drawer",
  },
  {
    name: "Sessions",
    getComponent: () => SessionsScreen,
    options: () => ({ title: t("Sessions"), fullScreenGestureEnabled: false }),
    path: "sessions",
  },
  {
    name: "Search",
    getComponent: () => SearchScreen,
    options: () => ({ ...SHEET, title: t("Search") }),
    path: "search",
  },
  {
    name: "Projects",
    getComponent: () => ProjectsScreen,
    options: () => ({ title: t("Projects") }),
    path: "projects",
  },
  {
    name: "Project",
    getComponent: () => ProjectScreen,
    options: UNTITLED,
    path: "project/:projectId",
  },
  {
    name: "Notifications",
    getComponent: () => NotificationsScreen,
    options: () => ({ title: t("Notifications") }),
    path: "notifications",
  },
  {
    name: "NewProject",
    getComponent: () => NewProjectScreen,
    options: () => ({
      ...SHEET,
      sheetAllowedDetents: [0.6, 1],
      title: t("New project"),
      movesByHeader: true,
    }),
    path: "new-project",
  },
  {
    name: "MoveProject",
    getComponent: () => MoveProjectScreen,
    options: () => ({ ...SHEET, sheetAllowedDetents: [0.6, 1], title: t("Move to project") }),
  },
] satisfies RouteRecord[];
