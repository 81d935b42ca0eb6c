import { useStore } from "zustand";
import { useFailureText } from "@/common/load/useLoad";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { NotificationPreferences } from "@/core/contract/notify";
import { noticePreferences } from "@/data/notifications/noticePreferences";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";

export type NoticeSwitches = ReturnType<typeof useNoticeSwitches>;

/** The user's switches, which show a change at once and take it back if it can't be saved. */
export function useNoticeSwitches() {
  const { t, errText } = useT();
  const preferences = useSignedInService(noticePreferences);
  const record = useStore(preferences.store, (state) => state.record);
  const load = useLoadFor("notice preferences", preferences.load);
  useReloadOnFocus(load.reload);
  async function change(key: keyof NotificationPreferences, value: boolean) {
    try {
      await preferences.change(key, value);
    } catch (error) {
      showToast(errText(error, t("Couldn’t save. Try again.")));
      void load.reload();
    }
  }
  const failure = useFailureText(load);
  return {
    record,
    /** Why there is nothing to show. A later failure leaves the switches as they are. */
    failure: record ? null : failure,
    reload: load.reload,
    change,
  };
}
