import { useHeaderHeight } from "@react-navigation/elements";
import type { ReactElement } from "react";
import { HeaderHeightContext } from "@/design";
import { sheets } from "./sheets";
import type { LayoutProps } from "./sheetsPort";

/** What stands around every screen of a stack. */
export function screenLayout(props: LayoutProps): ReactElement {
  const { options, children } = props;
  const framed = sheets.layout?.(props) ?? children;
  return options.headerTransparent ? <BelowHeader>{framed}</BelowHeader> : framed;
}

/** Tells pages how much of them the header covers. */
function BelowHeader({ children }: { children: ReactElement }) {
  return <HeaderHeightContext value={useHeaderHeight()}>{children}</HeaderHeightContext>;
}
