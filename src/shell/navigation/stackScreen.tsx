import { useHeaderHeight } from "@react-navigation/elements";
import type { ParamListBase } from "@react-navigation/native";
import type { NativeStackScreenProps } from "@react-navigation/native-stack";
import type { ComponentType, ReactElement } from "react";
import type { RouteOptions, RouteRecord } from "@/common/navigation/routeNames";
import { ErrorBoundary } from "@/common/views/ErrorBoundary";
import { HeaderHeightContext } from "@/design";
import { FailedScreen } from "./FailedScreen";
import { sheets } from "./sheets";
import type { LayoutProps } from "./sheetsPort";

/** A stack hands each screen the parameters of its own route; its types can't say so for a table. */
export type StackProps = NativeStackScreenProps<ParamListBase>;

export const screenComponent = ({ getComponent }: RouteRecord) =>
  getComponent() as ComponentType<StackProps>;

export const screenOptions = ({ options }: RouteRecord, props: StackProps): RouteOptions =>
  typeof options === "function" ? (options as (props: StackProps) => RouteOptions)(props) : options;

/**
 * Wraps every screen of a stack. The error boundary is innermost, so that a screen that throws keeps
 * its header or its sheet.
 */
export function screenLayout(props: LayoutProps & Pick<StackProps, "route">): ReactElement {
  const { route, options } = props;
  const sheet = sheets.isSheet(options) ? { title: options.title } : undefined;
  const children = (
    <ErrorBoundary
      where={`screen ${route.name}`}
      resetKey={route.params}
      fallback={(retry) => <FailedScreen onRetry={retry} sheet={sheet} />}
    >
      {props.children}
    </ErrorBoundary>
  );
  return (
    <BelowHeader covered={options.headerTransparent}>
      {sheets.layout({ ...props, children })}
    </BelowHeader>
  );
}

/**
 * Tells a page how much of it the header covers. It is there for an opaque header too: a screen that
 * sets its own header would otherwise remount, and lose what it set.
 */
function BelowHeader({ covered, children }: { covered?: boolean; children: ReactElement }) {
  const height = useHeaderHeight();
  return <HeaderHeightContext value={covered ? height : 0}>{children}</HeaderHeightContext>;
}
