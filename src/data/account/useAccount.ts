import { useStore } from "zustand";
import { type Load, useFailureText } from "@/common/load/useLoad";
import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadState } from "@/common/load/useLoadState";
import type { User } from "@/core/contract/account";
import { useSignedInService } from "@/services/useServices";
import { type Account, userAccount } from "./account";

export const useAccount = (): Account => useSignedInService(userAccount);

/**
 * The user's record, asked for anew on mount, or as soon as it is `wanted`. All views share `data`,
 * so what one loads or gives to `setData` shows in all; `error` and `loading` are this view's own.
 */
export function useMe(wanted = true): LoadState<User> {
  const account = useAccount();
  const data = useStore(account.store, (state) => state.me);
  const { error, loading, reload } = useLoadFor(wanted ? "me" : undefined, account.reloadMe);
  const setData: LoadState<User>["setData"] = (next) => {
    const me = typeof next === "function" ? next(account.store.getState().me) : next;
    if (me) account.putMe(me);
  };
  return { data, error, loading, reload, setData };
}

/** The id of the user's workspace. It is asked for once for all views, and again after a failure. */
export function useWorkspaceId(): Omit<Load<string>, "set"> {
  const account = useAccount();
  const data = useStore(account.store, (state) => state.workspaceId);
  const load = useLoadFor(data ? undefined : "workspace", account.workspaceId);
  return { data, error: useFailureText(load), loading: load.loading, reload: load.reload };
}
