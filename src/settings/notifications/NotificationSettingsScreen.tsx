/*
 * Puts the notification settings on a page with a modal header, creates the switches for them and
 * leaves the first group without a label.
 */
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { Screen } from "@/design";
import { ToastPage } from "../kit/ToastPage";
import { NotificationSettingsGroups } from "./NotificationSettingsGroups";
import { useNoticeSwitches } from "./useNoticeSwitches";

export function NotificationSettingsScreen() {
  useModalHeader();
  return (
    <ToastPage>
      <Screen grouped>
        <NotificationSettingsGroups switches={useNoticeSwitches()} />
      </Screen>
    </ToastPage>
  );
}
