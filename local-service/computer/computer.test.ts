/*
 * Tests who controls a cloud desktop, when control ends, and what snapshots show of it. Calls go
 * through the API client as one user, while the `Computer` is also used directly to play pages and
 * a second device. Time passes only when a test moves the clock, so minutes and durations come out
 * exact. Each test starts a service of its own, whose control epochs count from 1.
 */
import { startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { isCode } from "@/core/api/errors";
import type { DesktopInput } from "./desktop";

const mine = { workspace_id: "wsp_mara" };

function start() {
  const { clock, service, runtime, auth } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: "http://local.test" });
  const computer = service.computers.of("usr_mara");
  /** A page that shows the desktop, with the control that it was opened for. */
  const show = (epoch?: number) =>
    computer.watch({ ...(epoch ? { epoch } : {}), show() {}, post() {}, cut() {} });
  const control = async () => {
    const { control_epoch } = await api.call("preview.OpenDesktop", { ...mine, mode: "control" });
    return control_epoch;
  };
  const status = () => api.call("preview.GetDesktopStatus", mine);
  // Reads the whole log of one session and keeps what its events tell of ended control, which is
  // how a session's agent side learns of it.
  const notes = () => {
    const { log } = service.sessions.get("usr_mara", "ses_newsletter");
    return log.after(0).flatMap(({ payload }) => payload.desktop_control ?? []);
  };
  return { clock, service, api, computer, show, control, status, notes };
}

test("the last device to take control has it, until it hands back", async () => {
  const { clock, api, computer, show, control, status, notes } = start();
  const first = await control();
  show(first);
  // Longer than the minute after which unwatched control ends; the page opened with `first` keeps
  // it alive.
  await clock.advance(70_000);
  const second = await control();
  show(second);
  expect([computer.obeys(first), computer.obeys(second), computer.obeys(undefined)]).toEqual([
    false,
    true,
    false,
  ]);
  expect(await status()).toMatchObject({ control_epoch: second, controller: { kind: "user" } });

  await clock.advance(90_000);
  await api.call("preview.ReleaseDesktopControl", mine);
  await api.call("preview.ReleaseDesktopControl", mine);
  expect((await status()).controller).toBeUndefined();
  expect(computer.obeys(second)).toBe(false);
  // One note, although control was taken twice and handed back twice. Being replaced by `second`
  // ends nothing, and the second release finds no control. The 90 seconds count from when `second`
  // was taken, not from the 160 since the start.
  expect(notes()).toEqual([{ duration_seconds: 90 }]);
});

test("whoever hands back late ends nobody else's control", async () => {
  const { computer, control, api, status } = start();
  await control();
  computer.takeControl("another device");
  await api.call("preview.ReleaseDesktopControl", mine);
  expect((await status()).controller).toBeDefined();
  // The first control had epoch 1 and the other device got 2. The release comes from the first
  // device, whose id no longer matches, so 2 stays in force.
  expect(computer.obeys(2)).toBe(true);
});

test("control ends by itself a minute after its page has gone", async () => {
  const { clock, show, control, status } = start();
  const leave = show(await control());
  // Watching holds nobody's control.
  show();
  await clock.advance(300_000);
  leave();
  await clock.advance(30_000);
  show();
  // The minute runs from `leave()`. The viewer who comes after 30 seconds doesn't restart it: at
  // 30 + 29 = 59 seconds control still holds, and one second later it is gone.
  await clock.advance(29_000);
  expect((await status()).controller).toBeDefined();
  await clock.advance(1000);
  expect((await status()).controller).toBeUndefined();
});

test("snapshots show what was done on the desktop, and only its owner sees them", async () => {
  const { api, computer, service } = start();
  const snapshot = async () => {
    const picture = await api.call("preview.GetDesktopSnapshot", { ...mine, w: 320 });
    return picture.image_base64;
  };
  const untouched = await snapshot();
  const pictures = new Set([untouched]);
  const inputs: DesktopInput[] = [
    { kind: "click", x: 600, y: 100 },
    { kind: "click", x: 600, y: 700 },
    { kind: "text", text: "豆子 and 🌻" },
    { kind: "backspace" },
  ];
  for (const input of inputs) {
    computer.desktop.take(input);
    pictures.add(await snapshot());
  }
  // The untouched picture and four inputs would make five, but the click at y 100 lies above the
  // meadow, which begins at 560, and plants nothing. That leaves 4 different pictures.
  expect(pictures.size).toBe(inputs.length);
  // Backspace takes away the whole flower, though it is two code units long in a string.
  expect(computer.desktop.note).toBe("豆子 and ");

  const foreign = { workspace_id: "wsp_jonas", w: 320 };
  const refusal = await api.call("preview.GetDesktopSnapshot", foreign).catch((error) => error);
  expect(isCode(refusal, "NOT_FOUND")).toBe(true);
  expect(service.plan.of("usr_jonas").environment).toBeUndefined();
});
