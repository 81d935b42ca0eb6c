import type { ReactNode } from "react";
import { ErrorBoundary } from "@/common/views/ErrorBoundary";
import { useT } from "@/i18n/useT";
import { SysLine } from "../parts/SysLine";
import type { TimelineItem } from "../rows/timelineItem";

/**
 * Keeps a failure within its row. What an agent sends stays in the log, so a row that took the chat
 * down would do so at every opening. A newer version of the row is tried again.
 */
export function RowBoundary({ item, children }: { item: TimelineItem; children: ReactNode }) {
  return (
    <ErrorBoundary where={`row ${item.kind}`} resetKey={item} fallback={failedRow}>
      {children}
    </ErrorBoundary>
  );
}

const failedRow = () => <FailedRow />;

function FailedRow() {
  const { t } = useT();
  return <SysLine tone="warn">{t("Failed to load")}</SysLine>;
}
