import { useContext } from "react";
import { ClerkContext } from "./ClerkContext";

/** Whether the signed-in user's account is linked to one of Apple, once that is known. */
export function useSignedInWithApple(): { loaded: boolean; apple: boolean } {
  const clerk = useContext(ClerkContext);
  return clerk ? { loaded: clerk.loaded, apple: clerk.apple } : { loaded: true, apple: false };
}
