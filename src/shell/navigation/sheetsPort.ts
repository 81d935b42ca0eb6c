import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";
import type { ReactElement } from "react";

export type LayoutProps = {
  options: NativeStackNavigationOptions;
  navigation: { goBack(): void; isFocused(): boolean };
  children: ReactElement;
};

/** What a platform's stack needs so that form sheets look and move like sheets. */
export type Sheets = {
  /** The options as the stack is given them. */
  present(options: NativeStackNavigationOptions): NativeStackNavigationOptions;
  /** Whether options that `present` returned are those of a sheet. */
  isSheet(options: NativeStackNavigationOptions): boolean;
  /** Wraps each screen; it gets the options that `present` returned. */
  layout?: (props: LayoutProps) => ReactElement;
};
