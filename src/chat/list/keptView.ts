import { signedInService } from "@/services/services";
import { KeptApprovals } from "../approvals/keptApprovals";

/** What the user did to one session's list. Changing it causes no render. */
export class KeptView {
  readonly approvals = new KeptApprovals();
  /** By message: the text of its unfinished edit. */
  private readonly edits = new Map<string, string>();

  edited(key: string | undefined): string | undefined {
    return key === undefined ? undefined : this.edits.get(key);
  }

  keepEdited(key: string, text: string): void {
    this.edits.set(key, text);
  }

  dropEdited(key: string): void {
    this.edits.delete(key);
  }
}

/** A `KeptView` for each session that was shown. */
class KeptViews {
  private readonly views = new Map<string, KeptView>();

  of(sessionId: string): KeptView {
    const known = this.views.get(sessionId);
    if (known) return known;
    const view = new KeptView();
    this.views.set(sessionId, view);
    return view;
  }
}

/**
 * For `useSignedInService`. It outlives the screen: an answer or an edit that was begun is still there
 * when somebody has pressed Back and opens the session again.
 */
export const keptViews = signedInService({ create: () => new KeptViews() });
