import { createContext } from "react";
import type { ClerkKit } from "./clerkKit";

export type ClerkAtHand = {
  kit: ClerkKit;
  /** The kit has loaded, and knows whether it has a user. */
  loaded: boolean;
  /** It couldn't load, and has given up; `load` of the kit tries again. */
  failed: boolean;
  /** Its user has an Apple account linked. */
  apple: boolean;
};

/** Null on a site that signs in through the browser, where no Clerk code runs. */
export const ClerkContext = createContext<ClerkAtHand | null>(null);
