/*
 * Draws the notification settings: the main switch, the system's permission, the single categories
 * where they apply, and a link to the notifications. The switches show the record handed in by the
 * caller and send changes back through the same object, while the permission is read from the
 * platform here. A failure puts a retry in place of all the groups.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import type { NotificationPreferences } from "@/core/contract/notify";
import { Button, Group, Row, RowIcon, StateView, Switch } from "@/design";
import { useT } from "@/i18n/useT";
import { usePushPermission } from "@/services/platform/push/usePush";
import { LinkGroup } from "../kit/LinkGroup";
import { PUSH_CATEGORIES, permissionView, showCategories } from "./notificationViews";
import type { NoticeSwitches } from "./useNoticeSwitches";

type NotificationSettingsGroupsProps = {
  /** Stands over the first group. */
  label?: string;
  switches: NoticeSwitches;
};

/** What the user is alerted of, and whether this device may show it. */
export function NotificationSettingsGroups({ label, switches }: NotificationSettingsGroupsProps) {
  const { t } = useT();
  const { record, failure, reload, change } = switches;
  const { permission, remotePush } = usePushPermission();
  if (failure) {
    return <StateView state="error" icon error={failure} onRetry={reload} />;
  }

  // Only a stored false shows as off; a missing entry counts as on. Until the record is there, a
  // switch reads on but is disabled, so nothing can be changed before it is known.
  const switchOf = (key: keyof NotificationPreferences, title: string) => (
    <Switch
      label={title}
      value={record?.[key] !== false}
      disabled={!record}
      onValueChange={(value) => void change(key, value)}
    />
  );
  const sounds = t("Sound and Do Not Disturb follow system settings.");
  const unreachable = t(
    "This Android device can’t receive push notifications yet. Check updates in View notifications.",
  );
  // While the record loads, an empty one stands in and counts as on. With a granted permission the
  // categories are therefore there already, disabled; `push_enabled` false or any other permission
  // hides them.
  return (
    <>
      <Group label={label} footer={remotePush ? sounds : `${sounds} ${unreachable}`}>
        <Row
          icon={<RowIcon name="bell" />}
          title={t("Allow notifications")}
          sub={t("In-app records are kept even when alerts are off.")}
          trailing={switchOf("push_enabled", t("Allow notifications"))}
        />
        <PermissionRow />
      </Group>
      {showCategories(record ?? {}, permission) ? (
        <Group label={t("Notify me about")}>
          {PUSH_CATEGORIES.map(({ key, title, sub }) => (
            <Row key={key} title={t(title)} sub={t(sub)} trailing={switchOf(key, t(title))} />
          ))}
        </Group>
      ) : null}
      <LinkGroup links={[{ to: "Notifications", icon: "tray", title: t("View notifications") }]} />
    </>
  );
}

/**
 * Lets `permissionView` choose the texts and what the button does. A permission that is still null
 * reads "Not requested", but the button stays disabled until the real state is known.
 */
function PermissionRow() {
  const { t } = useT();
  const { permission, request, refresh, openSettings } = usePushPermission();
  const { sub, button, action } = permissionView(permission);
  const unread = permission === null;
  useEffect(() => {
    // Once: after a failure the app's next return to the front reads it.
    if (unread) refresh().catch(() => {});
  }, [unread, refresh]);

  // A failing request is swallowed, so the text about Settings can only follow from
  // `openSettings`.
  const change = useAction(
    // The row shows what came of a request.
    () => (action === "request" ? request().catch(() => {}) : openSettings()),
    { failed: t("Couldn’t open Settings. Open it from the Home Screen.") },
  );
  const control = (
    <Button
      variant="outline"
      size="small"
      title={t(button)}
      disabled={unread}
      onPress={change.run}
    />
  );
  // The long way round has a long name, which would leave the row's title no room.
  const isLong = permission?.status === "denied" && action === "settings";
  // The button goes to exactly one of two places. Denied with `canAskAgain` false puts "Open
  // system settings" below the texts; granted leads to the settings too, but its short "Review"
  // stays at the end of the row.
  return (
    <Row
      icon={<RowIcon name="shield" />}
      title={t("System permission")}
      sub={t(sub)}
      below={isLong ? <View style={styles.below}>{control}</View> : undefined}
      trailing={isLong ? undefined : control}
    />
  );
}

const styles = StyleSheet.create({ below: { marginTop: 8, alignItems: "flex-start" } });
