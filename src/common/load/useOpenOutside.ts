import { useIsInFront } from "@/design";
import { useServices } from "@/services/useServices";
import { useAction } from "./useAction";

/**
 * Opens in the system's browser what has no lasting address: `ask` fetches one. Nothing opens for whoever
 * has gone to another screen by then.
 */
export function useOpenOutside<Args extends unknown[]>(
  ask: (...args: Args) => Promise<string | undefined>,
  options?: Parameters<typeof useAction>[1],
) {
  const { platform } = useServices();
  const isInFront = useIsInFront();
  return useAction(async (...args: Args) => {
    const address = await ask(...args);
    if (isInFront()) platform.openExternal(address);
  }, options);
}
