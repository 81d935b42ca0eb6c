import { useSyncExternalStore } from "react";
import { useServices } from "../useServices";

/** Whether somebody is signed in; the view draws again when that changes. */
export function useSignedIn(): boolean {
  const { auth } = useServices().platform;
  return useSyncExternalStore(auth.onChange, auth.signedIn, auth.signedIn);
}
