import { useCall } from "@/common/load/useCall";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";

/** What pays for the user's models. It is loaded again whenever the page comes back from another one. */
export function useModelConfig() {
  const config = useCall("account.GetModelConfig", {});
  useReloadOnFocus(() => void config.reload());
  return config;
}
