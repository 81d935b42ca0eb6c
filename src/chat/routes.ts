import type { RouteRecord } from "@/common/navigation/routeNames";
import { SHEET } from "@/common/navigation/sheet";
import { t } from "@/i18n/t";
import { ChatScreen } from "./ChatScreen";
import { DiffScreen } from "./panel/changes/DiffScreen";
import { PanelScreen } from "./panel/PanelScreen";
import { PreviewScreen } from "./panel/preview/PreviewScreen";
import { NavMapSheet } from "./sheets/map/NavMapSheet";
import { ModelSheet } from "./sheets/model/ModelSheet";
import { PermissionSheet } from "./sheets/permission/PermissionSheet";
import { ReportSheet } from "./sheets/report/ReportSheet";
import { SideChatScreen } from "./sideChat/SideChatScreen";

export const chatScreens = [
  {
    name: "Chat",
    getComponent: () => ChatScreen,
    options: { title: "", scrollEdgeEffects: { top: "hidden", bottom: "hidden" } },
    path: "chat/:sessionId",
  },
  {
    name: "ChatPanel",
    getComponent: () => PanelScreen,
    options: () => ({
      ...SHEET,
      title: "",
      sheetAllowedDetents: [0.6, 1],
      movesByHeader: true,
    }),
  },
  {
    name: "ChatModel",
    getComponent: () => ModelSheet,
    options: () => ({
      ...SHEET,
      title: t("Select model"),
      sheetAllowedDetents: [0.75, 1],
      movesByHeader: true,
    }),
  },
  {
    name: "ChatPermission",
    getComponent: () => PermissionSheet,
    options: () => ({ ...SHEET, title: t("Permissions"), sheetAllowedDetents: [0.6, 1] }),
  },
  {
    name: "ChatReport",
    getComponent: () => ReportSheet,
    options: () => ({
      ...SHEET,
      title: t("Report this response"),
      sheetAllowedDetents: [0.75, 1],
    }),
  },
  {
    name: "SideChat",
    getComponent: () => SideChatScreen,
    options: () => ({ ...SHEET, title: t("Side chat"), sheetAllowedDetents: [0.75, 1] }),
  },
  {
    name: "Diff",
    getComponent: () => DiffScreen,
    options: () => ({ ...SHEET, title: t("Changes"), movesByHeader: true }),
  },
  {
    name: "ChatMap",
    getComponent: () => NavMapSheet,
    options: () => ({ ...SHEET, title: t("Conversation map"), sheetAllowedDetents: [0.6, 1] }),
  },
  {
    name: "Preview",
    getComponent: () => PreviewScreen,
    options: () => ({ title: t("Preview"), presentation: "fullScreenModal" }),
  },
] satisfies RouteRecord[];
