import { useCall } from "@/common/load/useCall";
import { useLoadState } from "@/common/load/useLoadState";
import type { LastChoice } from "@/core/contract/account";
import { useShellFeed } from "@/data/feed/useShellFeed";
import type { RememberedPick } from "@/data/models/earlierPicks";
import { harnessList } from "@/data/models/harnesses";
import { useServices } from "@/services/useServices";

export type NewSessionPast = { lastChoice: LastChoice | undefined; remembered: RememberedPick };

/** What the user ran with before, once both the account and the device have told; what fails counts as nothing. */
export function useNewSessionPast(): { past: NewSessionPast | undefined; harnesses: string[] } {
  const { platform, newSessionPrefs } = useServices();
  const feed = useShellFeed();
  const manifests = useCall("catalog.ListManifests", {});
  const past = useLoadState(async () => {
    const [lastChoice, remembered] = await Promise.all([
      feed.lastChoice().catch(() => undefined),
      newSessionPrefs.read(platform.auth.userId()),
    ]);
    return { lastChoice, remembered };
  }, [feed, newSessionPrefs, platform]);
  return { past: past.data, harnesses: harnessList(manifests.data?.items) };
}
