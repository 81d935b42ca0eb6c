import type { Theme } from "@react-navigation/native";
import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";

/** What a platform's header needs to look like the app's. */
export type HeaderParts = {
  fonts?: Theme["fonts"];
  options?: NativeStackNavigationOptions;
};
