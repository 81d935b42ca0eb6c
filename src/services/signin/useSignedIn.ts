import { useSyncExternalStore } from "react";
import { useServices } from "../useServices";

/** Whether somebody is signed in; the component re-renders when that changes. */
export function useSignedIn(): boolean {
  const { auth } = useServices().platform;
  return useSyncExternalStore(auth.onChange, auth.signedIn, auth.signedIn);
}
