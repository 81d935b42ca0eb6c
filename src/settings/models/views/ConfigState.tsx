/*
 * Shows the failure with a retry if loading has failed and a loading state otherwise, so the
 * caller has to stop rendering it once there is a configuration.
 */
import { useFailureText } from "@/common/load/useLoad";
import { PageState } from "@/common/views/PageState";
import type { useModelConfig } from "../useModelConfig";

/** The page while the configuration isn't there yet. */
export function ConfigState({ config }: { config: ReturnType<typeof useModelConfig> }) {
  const failure = useFailureText(config);
  return failure ? (
    <PageState grouped state="error" icon error={failure} onRetry={config.reload} />
  ) : (
    <PageState grouped state="loading" />
  );
}
