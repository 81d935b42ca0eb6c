import { Platform } from "react-native";
import { BRAND } from "@/config/brand";

const SYSTEMS: Partial<Record<typeof Platform.OS, string>> = { ios: "iOS", android: "Android" };

/** How the user's list of devices names this one. */
export function deviceName(): string {
  const model = Platform.OS === "android" ? Platform.constants.Model : "";
  return `${model || BRAND.productName.en} (${SYSTEMS[Platform.OS] ?? Platform.OS})`;
}
