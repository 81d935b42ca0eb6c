// @vitest-environment jsdom

import { NavigationContext } from "@react-navigation/native";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { watchToast } from "@testing/watchToast";
import { expect, test, vi } from "vitest";
import { NotificationsScreen } from "./NotificationsScreen";

const told = watchToast();

const NEWS = "Publish the March newsletter";
/** Read long ago. */
const OLD = "按季节整理菜谱";
/** On the second page. */
const OLDER = "Minutes of Tuesday’s meeting";

async function openInbox(params?: object) {
  const dispatch = vi.fn();
  const navigation = { dispatch, isFocused: () => true };
  const route = { key: "n", name: "Notifications", params } as const;
  const page = await renderWithService(
    <NavigationContext value={navigation as never}>
      <NotificationsScreen route={route} />
    </NavigationContext>,
    { scenario: "busy" },
  );
  const has = (text: string) => (page.host.textContent ?? "").includes(text);
  const dots = () => page.host.querySelectorAll('[aria-label="Unread"][role="img"]').length;
  const choose = async (name: string) => {
    await press(byRole("radio", name));
    await page.settle();
  };
  const opened = () => dispatch.mock.calls.map(([{ payload }]) => payload.params);
  return { ...page, has, dots, choose, opened };
}

test("what was asked for one filter never shows under the other", async () => {
  const { service, settle, has, choose } = await openInbox();
  expect(has(OLD)).toBe(true);
  service.trouble.call({ operation: "notify.ListNotifications", hold: true });
  await press(byRole("button", "Load more"));
  await choose("Unread");
  await settle(() => service.trouble.release());
  expect([has(NEWS), has(OLD), has("Load more")]).toEqual([true, false, false]);

  service.trouble.call({ operation: "notify.ListNotifications", code: "FORBIDDEN" });
  await choose("All");
  expect([has(NEWS), has("Couldn’t load notifications")]).toEqual([false, true]);
  await press(byRole("button", "Retry"));
  await settle();
  expect(has(OLD)).toBe(true);
});

test("a link can ask for the unread ones", async () => {
  expect((await openInbox({ unread: "1" })).has(OLD)).toBe(false);
});

test("of two that are pressed on a slow line, the last one opens", async () => {
  const { host, service, settle, opened } = await openInbox();
  service.trouble.call({ operation: "session.GetSession", hold: true, times: 2 });
  for (const name of [NEWS, OLD]) {
    const row = [...host.querySelectorAll("[role=button]")].find((one) =>
      one.textContent?.includes(name),
    );
    if (row) await press(row);
  }
  await settle();
  await settle(() => service.trouble.release());
  expect(opened()).toEqual([{ sessionId: "ses_seasons" }]);
});

test("a mark that the service refuses is taken back, with a word about it", async () => {
  const { service, settle, dots } = await openInbox();
  const unread = dots();
  service.trouble.call({ operation: "notify.MarkRead", code: "FORBIDDEN", hold: true });
  await press(byRole("button", "Mark all read"));
  await settle();
  expect(dots()).toBe(0);
  await settle(() => service.trouble.release());
  expect([dots(), told()]).toEqual([unread, expect.stringMatching(/./)]);

  await press(byRole("button", "Mark all read"));
  await settle();
  expect([dots(), told()]).toEqual([0, "All marked read"]);
  expect(byRole("button", "Mark all read").ariaDisabled).toBe("true");
});

test("without a connection nothing passes for read", async () => {
  const { network, advance, dots } = await openInbox();
  const unread = dots();
  network.online = false;
  await press(byRole("button", "Mark all read"));
  await advance(5000);
  expect([dots(), told()]).toEqual([unread, expect.stringMatching(/^Network/)]);
  expect(byRole("button", "Mark all read").ariaDisabled).not.toBe("true");
});

test("the list follows the service, and catches up with what came during an outage", async () => {
  const { service, services, network, advance, settle, has } = await openInbox();
  const raise = (name: string) => service.notifications.raise("usr_mara", { kind: "alert", name });
  services.realtime.open();
  await advance(1000);
  await settle(() => raise("Live news"));
  expect(has("Live news")).toBe(true);
  network.online = false;
  raise("Missed news");
  await advance(2000);
  expect(has("Missed news")).toBe(false);
  network.online = true;
  await advance(60_000);
  expect(has("Missed news")).toBe(true);
});

test("a reader of older ones keeps them when the connection comes back", async () => {
  const { services, advance, settle, has } = await openInbox();
  await press(byRole("button", "Load more"));
  await settle();
  expect(has(OLDER)).toBe(true);
  services.realtime.open();
  await advance(1);
  expect([services.realtime.connectionStatus, has(OLDER)]).toEqual(["open", true]);
});
