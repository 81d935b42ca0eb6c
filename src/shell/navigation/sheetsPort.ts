import type { ParamListBase } from "@react-navigation/native";
import type {
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from "@react-navigation/native-stack";
import type { ReactElement } from "react";
import type { RouteOptions } from "@/common/navigation/routeNames";
import type { Theme } from "@/design";

export type LayoutProps = {
  options: NativeStackNavigationOptions & Pick<RouteOptions, "movesByHeader">;
  navigation: Pick<
    NativeStackNavigationProp<ParamListBase>,
    "goBack" | "addListener" | "isFocused"
  >;
  children: ReactElement;
};

/** What a platform's stack needs so that form sheets look and move like sheets. */
export type Sheets = {
  /** The options as the stack is given them. */
  present(options: NativeStackNavigationOptions, theme: Theme): NativeStackNavigationOptions;
  /** What a plain page begins with that opens above a sheet or modal. */
  aboveModal: NativeStackNavigationOptions;
  /** Whether options that `present` returned are those of a sheet. */
  isSheet(options: NativeStackNavigationOptions): boolean;
  /** Wraps each screen; it gets the options that `present` returned. */
  layout(props: LayoutProps): ReactElement;
};
