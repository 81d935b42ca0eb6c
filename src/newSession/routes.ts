import type { RouteRecord } from "@/common/navigation/routeNames";
import { SHEET } from "@/common/navigation/sheet";
import { t } from "@/i18n/t";
import { NewSessionScreen } from "./NewSessionScreen";

export const newSessionScreens = [
  {
    name: "NewSession",
    getComponent: () => NewSessionScreen,
    options: () => ({
      ...SHEET,
      title: t("New session"),
      sheetAllowedDetents: [0.6, 1],
      movesByHeader: true,
    }),
    path: "new",
  },
] satisfies RouteRecord[];
