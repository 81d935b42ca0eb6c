import { Component, type ReactNode } from "react";
import { report } from "@/services/platform/report";

type Props = {
  /** Names the place in the report, such as "screen Sessions". Never anything that a user wrote. */
  where: string;
  /** When it changes, the children are tried again. */
  resetKey?: unknown;
  /** What shows in place of children that threw; `retry` mounts them anew. */
  fallback: (retry: () => void) => ReactNode;
  children: ReactNode;
};

type State = { resetKey: unknown; failed: boolean };

/** Keeps a throw in a render or an effect from unmounting the whole app, and reports it. */
export class ErrorBoundary extends Component<Props, State> {
  state = { resetKey: this.props.resetKey, failed: false };

  static getDerivedStateFromProps({ resetKey }: Props, state: State): State | null {
    return resetKey === state.resetKey ? null : { resetKey, failed: false };
  }

  static getDerivedStateFromError(): Partial<State> {
    return { failed: true };
  }

  componentDidCatch(error: unknown) {
    report.thrown(this.props.where, error, { printedByReact: true });
  }

  private readonly retry = () => this.setState({ failed: false });

  render() {
    return this.state.failed ? this.props.fallback(this.retry) : this.props.children;
  }
}
