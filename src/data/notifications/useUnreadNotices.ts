import { useStore } from "zustand";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useSignedInService } from "@/services/useServices";
import { unreadNotices } from "./unreadNotices";

/**
 * How many notices the user hasn't read; nothing until that is known. They are counted again whenever the
 * user comes back to the screen, and by `refresh`.
 */
export function useUnreadNotices() {
  const { store, refresh } = useSignedInService(unreadNotices);
  useReloadOnFocus(() => void refresh());
  return { count: useStore(store, ({ count }) => count), refresh };
}
