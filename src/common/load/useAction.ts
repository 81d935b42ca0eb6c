import { useState } from "react";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { useOneAtATime } from "./useOneAtATime";

type Options = {
  /** What to say of a failure in place of `errText`. A fixed text gives way where the service says what helps. */
  failed?: string | ((error: unknown) => string);
  /** Runs when the action has ended, well or not: to load what holds now, for example. */
  after?: () => unknown;
};

/**
 * What a press starts: `run` does nothing while the last one is under way, and what the action throws
 * becomes a toast. Once it has ended the next press counts, since on a poor line `after` takes long, and
 * whoever reads that it failed, or has said no to its question, may press again at once. `underWay` covers
 * `after` too: it disables a control for which the next press depends on what is being loaded.
 */
export function useAction<Args extends unknown[]>(
  action: (...args: Args) => Promise<unknown>,
  { failed, after }: Options = {},
): { run(...args: Args): void; underWay: boolean } {
  const { errText } = useT();
  const { hasSignedOut } = useServices();
  /** How many times `after` is running. */
  const [following, setFollowing] = useState(0);
  const { run, underWay } = useOneAtATime(async (...args: Args) => {
    let end: unknown;
    try {
      end = await action(...args);
    } catch (error) {
      if (hasSignedOut()) return undefined;
      showToast(typeof failed === "function" ? failed(error) : errText(error, failed));
    }
    if (after) {
      setFollowing((count) => count + 1);
      void Promise.resolve(after()).finally(() => setFollowing((count) => count - 1));
    }
    return end;
  });
  return { run, underWay: underWay || following > 0 };
}
