import { createClock } from "@testing/clock";
import { PretendPush } from "@testing/pretendPush";
import { scriptedAuth } from "@testing/scriptedAuth";
import { expect, test, vi } from "vitest";
import type { RegisterPushDeviceRequest } from "@/core/contract/notify";
import { notifyPort } from "./notifyPort";
import { createPushController } from "./pushController";

const DENIED = { status: "denied", canAskAgain: false } as const;

async function start(phone = new PretendPush(), user: string | null = "mara") {
  const auth = scriptedAuth(user);
  const clock = createClock();
  const controller = createPushController({
    native: phone.native(),
    auth,
    device: {
      clientDeviceId: "device-1",
      bundleId: "com.example",
      environment: "sandbox",
      deviceName: "",
      appVersion: "1.0",
      locale: () => undefined,
    },
    scheduler: clock.scheduler,
  });
  /** What the service was told: who registers where, and who leaves. */
  const told: string[] = [];
  const service = {
    register: vi.fn(async ({ apns_token }: RegisterPushDeviceRequest) => {
      told.push(`${auth.userId()} at ${apns_token.slice(0, 2)}`);
    }),
    unregister: vi.fn(async () => {
      told.push(`${auth.userId()} leaves`);
    }),
  };
  controller.bind(service);
  await controller.start();
  await controller.idle();
  return { phone, auth, clock, controller, service, told };
}

function allowed(): PretendPush {
  const phone = new PretendPush();
  phone.permission = phone.answer;
  return phone;
}

test("a device is registered once it may notify, and once for each user and address", async () => {
  const { phone, auth, controller, service, told } = await start();
  expect(told).toEqual([]);
  await controller.requestPermission();
  await controller.refreshPermission();
  auth.change("mara");
  await controller.idle();
  expect(service.register.mock.calls).toEqual([
    [
      {
        platform: "ios",
        client_device_id: "device-1",
        apns_token: "ab".repeat(32),
        bundle_id: "com.example",
        environment: "sandbox",
        app_version: "1.0",
      },
    ],
  ]);
  phone.renew("CD".repeat(32));
  phone.renew("no address");
  await controller.idle();
  expect(told).toEqual(["mara at ab", "mara at cd"]);
});

test("a registration that failed is made good at the next occasion", async () => {
  const { phone, clock, service, told } = await start();
  service.register.mockRejectedValueOnce(new Error("offline"));
  phone.allow();
  await clock.settle();
  expect([service.register.mock.calls.length, told]).toEqual([1, []]);
  phone.allow();
  await clock.settle();
  expect(told).toEqual(["mara at ab"]);
});

test("who signs out takes the device and the badge along, and the next one brings their own", async () => {
  const { phone, auth, controller, told } = await start(allowed());
  controller.setBadge(3.7);
  expect(phone.badge).toBe(3);

  // Nothing registers while somebody leaves, whatever happens.
  const left = auth.leave();
  phone.renew("cd".repeat(32));
  await left;
  await controller.idle();
  phone.permission = DENIED;
  await controller.refreshPermission();
  auth.change(null);
  expect(phone.badge).toBe(0);
  controller.setBadge(5);
  expect(phone.badge).toBe(0);

  phone.allow();
  auth.change("mara");
  await controller.idle();
  await auth.leave();
  auth.change(null);
  auth.change("jonas");
  await controller.idle();
  expect(told).toEqual(["mara at ab", "mara leaves", "mara at cd", "mara leaves", "jonas at cd"]);
});

test("who is signed out without a word to the service leaves nothing behind, and the next one is reached", async () => {
  const phone = allowed();
  const { auth, controller, told } = await start(phone);
  phone.show({ id: "n1", title: "Rotate the keys" });
  auth.change(null);
  await controller.idle();
  expect([phone.tray.size, phone.reachable]).toEqual([0, false]);
  // However close the two are.
  auth.change(null);
  auth.change("jonas");
  await controller.idle();
  expect([phone.reachable, told]).toEqual([true, ["mara at ab", "jonas at ab"]]);

  // The app was ended before it could do the same.
  phone.show({ id: "n2", title: "Publish the shelf" });
  await start(phone, null);
  expect([phone.tray.size, phone.reachable]).toEqual([0, false]);
});

test("a service that doesn't answer holds nobody back for long", async () => {
  const { auth, clock, service } = await start(allowed());
  service.unregister.mockReturnValueOnce(new Promise(() => {}));
  const left = vi.fn();
  void auth.leave().then(left);
  await clock.advance(4999);
  expect(left).not.toHaveBeenCalled();
  await clock.advance(1);
  expect(left).toHaveBeenCalled();
  expect(clock.pending()).toBe(0);
});

test("an Android phone is asked, but never registered", async () => {
  const phone = new PretendPush("android");
  const { auth, controller, service } = await start(phone);
  expect(await controller.requestPermission()).toMatchObject({ status: "granted" });
  await auth.leave();
  expect(controller.remotePush).toBe(false);
  expect([service.register, service.unregister].map((call) => call.mock.calls)).toEqual([[], []]);
});

test("views hear of a permission that changed, and the system asks only where that helps", async () => {
  const phone = new PretendPush();
  phone.permission = DENIED;
  const { controller } = await start(phone);
  const redrawn = vi.fn();
  controller.subscribe(redrawn);
  const held = controller.permission();
  expect(await controller.requestPermission()).toEqual(DENIED);
  phone.permission = { ...DENIED };
  expect(await controller.refreshPermission()).toBe(held);
  expect(redrawn).not.toHaveBeenCalled();

  phone.permission = { status: "denied", canAskAgain: true };
  await controller.refreshPermission();
  await controller.requestPermission();
  expect(redrawn).toHaveBeenCalledTimes(2);
});

test("the platform’s notifications go by the same permission, in the words of every client", async () => {
  const { phone, controller } = await start();
  const port = notifyPort(controller);
  port.setBadge(2);
  expect([await port.permission(), phone.badge]).toEqual(["default", 0]);
  expect(await port.requestPermission()).toBe("granted");
  port.setBadge(2);
  expect([await port.permission(), phone.badge]).toEqual(["granted", 2]);
});
