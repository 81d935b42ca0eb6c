import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { useOneAtATime } from "./useOneAtATime";

type Options = {
  /** The text of a failure, where `errText` doesn't have the right one. */
  failed?: string | ((error: unknown) => string);
  /** Runs when the action has ended, well or not: to load what holds now, for example. */
  after?: () => unknown;
};

/**
 * What a press starts: `run` does nothing while the last one is under way, `after` included, and what
 * the action throws becomes a toast.
 */
export function useAction<Args extends unknown[]>(
  action: (...args: Args) => Promise<unknown>,
  { failed, after }: Options = {},
): { run(...args: Args): void; underWay: boolean } {
  const { errText } = useT();
  const { hasSignedOut } = useServices();
  return useOneAtATime(async (...args: Args) => {
    let end: unknown;
    try {
      end = await action(...args);
    } catch (error) {
      if (hasSignedOut()) return undefined;
      showToast(typeof failed === "string" ? failed : (failed ?? errText)(error));
    }
    await after?.();
    return end;
  });
}
