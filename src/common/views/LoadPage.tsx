import type { Load } from "../load/useLoad";
import { PageState } from "./PageState";

type LoadPageProps = Pick<Load<unknown>, "error" | "reload"> & {
  /** For a page that holds groups of rows once it is there. */
  grouped?: boolean;
};

/** A whole page until its data are there: it loads, or says why it couldn't. */
export function LoadPage({ error, reload, grouped = true }: LoadPageProps) {
  return error ? (
    <PageState grouped={grouped} state="error" icon error={error} onRetry={reload} />
  ) : (
    <PageState grouped={grouped} state="loading" />
  );
}
