import type { ReactNode } from "react";
import { Screen, StateView, type StateViewProps, useTheme } from "@/design";

export type PageStateProps = StateViewProps & {
  /** For a page that holds groups of rows once it is there. */
  grouped?: boolean;
  children?: ReactNode;
} & (
    | { state: "loading" | "error" }
    // An empty page always shows a glyph, of what it would hold.
    | { state: "empty"; icon: NonNullable<StateViewProps["icon"]> }
  );

/** A whole page that loads, failed or has nothing to show. */
export function PageState({ grouped, children, ...state }: PageStateProps) {
  return (
    <Screen scroll={false} grouped={grouped}>
      <StateView {...state} />
      {children}
    </Screen>
  );
}

/** The colour of such a page, for what has to blend into it. */
export function usePageBg(grouped = false): string {
  const { color } = useTheme();
  return grouped ? color.sidebar : color.canvas;
}
