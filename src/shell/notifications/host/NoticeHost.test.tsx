import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { NoticeHost } from "./NoticeHost";

test("the badge follows the unread notices, from the moment on that it is allowed", async () => {
  const { service, services, phonePush, network, settle, advance } = await renderWithService(
    <NoticeHost />,
    { scenario: "busy" },
  );
  const unread = () => service.notifications.unread("usr_mara").length;
  await settle(() => services.realtime.open());
  expect(unread()).toBeGreaterThan(0);
  expect(phonePush.badge).toBe(0);
  await settle(() => phonePush.allow());
  expect(phonePush.badge).toBe(unread());

  // Nothing tells of this one but the next look at the count.
  network.online = false;
  service.notifications.raise("usr_mara", { kind: "question", name: "One" });
  network.online = true;
  await advance(60_000);
  expect(phonePush.badge).toBe(unread());

  await settle(() => services.platform.auth.signOut());
  expect(phonePush.badge).toBe(0);
});
