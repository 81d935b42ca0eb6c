import { signedInService } from "@/services/services";
import { Drafts } from "../composer/drafts";

/** What the user has begun to write into each session's side chat. For `useSignedInService`. */
export const sideDrafts = signedInService({ create: () => new Drafts() });
