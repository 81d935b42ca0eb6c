import type { RouteName } from "@/common/navigation/routeNames";

/** Features that other parts of the app have the page for. */
export const FEATURE_REDIRECTS = {
  cloudShared: "Integrations",
  library: "Plugins",
  "library-add": "Plugins",
  plus: "PlusManage",
  "plus-models": "PlusModels",
  "balance-models": "PlusModels",
  "add-models": "AddModels",
  keys: "ModelsKeys",
  "key-provider": "ModelsKeys",
  "key-models": "ModelsKeys",
  "sub-add": "ModelsKeys",
  "sub-edit": "ModelsKeys",
  fallback: "ModelsKeys",
  usage: "UsageAnalytics",
  device: "Devices",
  account: "SettingsAccount",
  password: "SettingsAccount",
  "vm-plan": "PlusManage",
  billing: "PlusManage",
} satisfies Record<string, RouteName>;

/** A page that opens without parameters. */
export type Redirect = (typeof FEATURE_REDIRECTS)[keyof typeof FEATURE_REDIRECTS];
