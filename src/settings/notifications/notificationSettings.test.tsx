/*
 * Checks the notification settings at two levels. A table calls `permissionView` directly and
 * compares its words and action. The other tests render the groups over a simulated service and
 * follow a press through to the stored record, the switches and the texts on the page.
 */
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { ToastHost } from "@/design";
import type { PushPermission } from "@/services/platform/push/pushPort";
import { NotificationSettingsGroups } from "./NotificationSettingsGroups";
import { permissionView } from "./notificationViews";
import { useNoticeSwitches } from "./useNoticeSwitches";

// Each expected text is the sub, the button and the action in one string. Null gives the same as
// undetermined, because both missing fields fall back to those values.
test.each<[PushPermission | null, string]>([
  [{ status: "granted", canAskAgain: true }, "Allowed, Review: settings"],
  [
    { status: "denied", canAskAgain: false },
    "Denied · enable in system settings, Open system settings: settings",
  ],
  [{ status: "denied", canAskAgain: true }, "Denied, Allow: request"],
  [{ status: "undetermined", canAskAgain: true }, "Not requested, Allow: request"],
  [null, "Not requested, Allow: request"],
])("the permission %j reads %s", (permission, text) => {
  const { sub, button, action } = permissionView(permission);
  expect(`${sub}, ${button}: ${action}`).toBe(text);
});

/**
 * The toast host is there because a refused save is reported only in a toast.
 */
function Settings() {
  return (
    <>
      <NotificationSettingsGroups label="System notifications" switches={useNoticeSwitches()} />
      <ToastHost />
    </>
  );
}

/**
 * Lists the switches in document order with their state, such as "Allow notifications true".
 */
const switches = () =>
  [...document.querySelectorAll('[role="switch"]')].map(
    (one) => `${one.getAttribute("aria-label")} ${one.getAttribute("aria-checked")}`,
  );

test("single alerts can be chosen once the device may notify, and a refused choice is taken back", async () => {
  const { host, service, settle, phonePush } = await renderWithService(<Settings />, {
    scenario: "busy",
  });
  // The preference is on, but the permission isn't granted yet, so the three categories are
  // missing.
  expect(switches()).toEqual(["Allow notifications true"]);
  await press(byRole("button", "Allow"));
  await settle();
  expect(phonePush.permission.status).toBe("granted");
  expect(switches()).toHaveLength(4);

  await press(byRole("switch", "Task exceptions"));
  await settle();
  // Saving one category must leave the main switch as it was.
  expect(service.notifications.preferences("usr_mara")).toMatchObject({
    push_enabled: true,
    task_failed: false,
  });
  // Set only now, so that the earlier save still goes through and this one is refused.
  service.trouble.call({ operation: "notify.UpdateNotificationPreferences", status: 400 });
  await press(byRole("switch", "Allow notifications"));
  // Checked before the reply is in: the change shows at once, and with the main switch off the
  // categories go.
  expect(switches()).toEqual(["Allow notifications false"]);
  await settle();
  // The refusal turns the main switch on again, which brings the three categories back: 1 + 3 = 4.
  expect(switches()).toHaveLength(4);
  expect(byRole("alert").textContent).toBe("Couldn’t save. Try again.");
  expect(host.textContent).toContain("This Android device can’t receive push notifications yet.");
});

test("without the user’s record there is a retry in place of the switches", async () => {
  const operation = "notify.GetNotificationPreferences";
  const { host, settle } = await renderWithService(<Settings />, {
    scenario: "busy",
    // Has to be set before the first render, since mounting already loads the record.
    prepare: ({ service }) => service.trouble.call({ operation, status: 400 }),
  });
  expect(switches()).toEqual([]);
  await press(byRole("button", "Retry"));
  await settle();
  // After the retry only the main switch shows, as the permission was not granted in this test.
  expect(switches()).toEqual(["Allow notifications true"]);
  expect(host.textContent).toContain("System notifications");
});
