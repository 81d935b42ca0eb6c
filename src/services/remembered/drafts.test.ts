import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { DRAFTS_NAMESPACE, drafts, NEW_SESSION } from "./drafts";

test("what was begun is there again after a restart, beside what is typed meanwhile", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  const texts = app.services.scope.get(drafts);
  texts.set("s1", "half a thou");
  texts.set("s1", "half a thought");
  texts.set("s2", "sent");
  texts.set("constructor", "odd");
  await app.clock.settle();
  texts.set("s2", "");
  await app.clock.settle();

  const next = await startApp(device);
  const restored = next.services.scope.get(drafts);
  restored.set("s3", "typed at once");
  await next.clock.settle();
  expect({ ...restored.store.getState() }).toEqual({
    s1: "half a thought",
    s3: "typed at once",
    constructor: "odd",
  });
});

test("a first message whose sending nobody saw end is a draft again after a restart", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  const texts = app.services.scope.get(drafts);
  texts.takeFirst("arrived")(true);
  texts.takeFirst("on its way");
  texts.set(NEW_SESSION, "the next one");
  await app.clock.settle();

  const next = await startApp(device);
  const restored = next.services.scope.get(drafts);
  await next.clock.settle();
  expect({ ...restored.store.getState() }).toEqual({ new: "the next one\non its way" });
});

test("a sign-out leaves no draft on the device, even one of a run that showed none", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  app.services.scope.get(drafts).set("s1", "private");
  await app.clock.settle();
  expect(await device.storage.keys(DRAFTS_NAMESPACE)).toEqual(["usr_mara"]);

  const next = await startApp(device);
  await next.services.platform.auth.signOut();
  await next.clock.settle();
  expect(await device.storage.keys(DRAFTS_NAMESPACE)).toEqual([]);
});
