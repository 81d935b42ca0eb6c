import { byRole, press, render } from "@testing/render";
import { createScriptedClient } from "@testing/scriptedClient";
import { act } from "react";
import { expect, test } from "vitest";
import type { ManagedQuota } from "@/core/contract/modelquota";
import type { Session } from "@/core/contract/session";
import { createCoreStores } from "@/core/stores/coreStores";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import { Notices } from "./Notices";

const ON_PLUS = { credential_source: "managed_quota_key" };

async function show(quota?: ManagedQuota, record: Partial<Session> = ON_PLUS) {
  const { client, clock, sockets } = createScriptedClient();
  const { host } = await render(
    <ServicesProvider value={{ realtime: client, stores: createCoreStores() } as Services}>
      <Notices
        sessionId="s1"
        session={{ session_id: "s1", state: "idle", ...record }}
        quota={quota}
        onSwitchSource={() => {}}
      />
    </ServicesProvider>,
  );
  const step = (change: () => unknown) =>
    act(async () => {
      await change();
      await clock.settle();
    });
  const openSync = () => step(() => client.subscribeSession("s1", 0, { onPersistent() {} }));
  return { host, client, clock, sockets, step, openSync };
}

const LOST = "Can’t reach the server";

test("the connection card shows for a loss only, retries at once, and comes back with the next loss", async () => {
  const { host, client, sockets, step, openSync } = await show();
  expect(host.textContent).toBe("");
  await openSync();
  expect(host.textContent).toBe("");
  await step(() => sockets.last().accept());

  await step(() => client.close());
  expect(host.textContent).toContain(`${LOST}Messages and drafts are kept.`);
  await press(byRole("button", "Dismiss"));
  expect(host.textContent).toBe("");
  await step(() => client.open());
  await step(() => sockets.last().accept());

  const lost = sockets.last();
  await step(() => lost.drop());
  expect(host.textContent).toContain(LOST);
  await press(byRole("button", "Retry"));
  await step(() => {});
  expect(sockets.last()).not.toBe(lost);
  await step(() => sockets.last().accept());
  expect(host.textContent).toBe("");
});

test("a loss while the app was away shows only if it lasts; one from before shows at once", async () => {
  const { host, client, clock, sockets, step, openSync } = await show();
  const see = (visible: boolean) => step(() => client.setActivity({ visible, focused: visible }));
  await openSync();
  await step(() => sockets.last().accept());
  await see(false);
  await see(true);
  await step(() => sockets.last().drop());
  await step(() => clock.advance(2900));
  expect(host.textContent).toBe("");
  await step(() => clock.advance(100));
  expect(host.textContent).toContain(LOST);

  await see(false);
  await see(true);
  expect(host.textContent).toContain(LOST);
});

const paused = (pause_reason: string) => ({ ...ON_PLUS, state: "paused", pause_reason });

test.each<[Partial<Session>, ManagedQuota | undefined, RegExp]>([
  [ON_PLUS, { state: "limited" }, /used upChoose another source/],
  [
    ON_PLUS,
    { status: "exhausted", resets_at: "2031-03-05T12:00:00Z" },
    /used upResets Mar 5, 2031 \d\d:\d\d\. Choose/,
  ],
  [ON_PLUS, { state: "limited", resets_at: "soon" }, /used upChoose another source/],
  [{ credential_source: "byok" }, { state: "limited" }, /^$/],
  [ON_PLUS, { state: "ok", status: "active" }, /^$/],
  [paused("approval_timeout"), undefined, /^Task paused: Pending request timed out$/],
  [paused("quota_exhausted"), { state: "limited" }, /^Plus .*Switch source$/],
  [paused("helper_offline"), undefined, /^$/],
])("a session with %j and the quota %j", async (record, quota, text) => {
  expect((await show(quota, record)).host.textContent).toMatch(text);
});

test("a dismissed quota card stays away, whatever the connection does", async () => {
  const { host, sockets, step, openSync } = await show({ state: "limited" });
  await press(byRole("button", "Dismiss"));
  await openSync();
  await step(() => sockets.last().accept());
  expect(host.textContent).toBe("");
});
