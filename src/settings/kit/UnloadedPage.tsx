import { useFailureText } from "@/common/load/useLoad";
import type { LoadState } from "@/common/load/useLoadState";
import { LoadPage } from "@/common/views/LoadPage";

type UnloadedPageProps = { load: Pick<LoadState<unknown>, "error" | "loading" | "reload"> };

/** A settings page until there is something to show. */
export function UnloadedPage({ load }: UnloadedPageProps) {
  const error = useFailureText(load);
  return <LoadPage error={error} reload={load.reload} />;
}
