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
  /** What stands around each screen; it is handed the options from above. */
  layout?: (props: LayoutProps) => ReactElement;
};
