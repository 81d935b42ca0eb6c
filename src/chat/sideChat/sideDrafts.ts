import { Drafts } from "@/services/remembered/drafts";
import { signedInService } from "@/services/services";

/** What the user has begun to write into each session's side chat. For `useSignedInService`. */
export const sideDrafts = signedInService({ create: () => new Drafts() });
