import { useFailureText } from "@/common/load/useLoad";
import type { LoadState } from "@/common/load/useLoadState";
import { PageState } from "@/common/views/PageState";

type UnloadedPageProps = { load: Pick<LoadState<unknown>, "error" | "loading" | "reload"> };

/** A settings page until there is something to show: it loads, or says why it couldn't. */
export function UnloadedPage({ load }: UnloadedPageProps) {
  const failure = useFailureText(load);
  return failure ? (
    <PageState grouped state="error" icon error={failure} onRetry={load.reload} />
  ) : (
    <PageState grouped state="loading" />
  );
}
