import type { ReactNode } from "react";
import { ErrorBoundary } from "@/common/views/ErrorBoundary";
import type { SessionItem } from "@/data/feed/sessionItems";

const nothing = () => null;

/**
 * Leaves out the line of a session that can't be rendered, until its record changes. Home, the menu
 * and the search are the ways to all other sessions, so one bad record mustn't close them.
 */
export function LineBoundary({ item, children }: { item: SessionItem; children: ReactNode }) {
  return (
    <ErrorBoundary where="session line" resetKey={item} fallback={nothing}>
      {children}
    </ErrorBoundary>
  );
}
