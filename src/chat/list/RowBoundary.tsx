import { Component, type ReactNode } from "react";
import { useT } from "@/i18n/useT";
import { SysLine } from "../parts/SysLine";
import type { TimelineItem } from "../rows/timelineItem";

type Props = { item: TimelineItem; children: ReactNode };
type State = { item: TimelineItem; failed: boolean };

/**
 * Keeps a failure within its row. What an agent sends stays in the log, so a row that took the app
 * down would do so at every opening of its chat. A newer version of the row is tried again.
 */
export class RowBoundary extends Component<Props, State> {
  state = { item: this.props.item, failed: false };

  static getDerivedStateFromProps({ item }: Props, state: State): State | null {
    return item === state.item ? null : { item, failed: false };
  }

  static getDerivedStateFromError(): Partial<State> {
    return { failed: true };
  }

  render() {
    return this.state.failed ? <FailedRow /> : this.props.children;
  }
}

function FailedRow() {
  const { t } = useT();
  return <SysLine tone="warn">{t("Failed to load")}</SysLine>;
}
