import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { cachedFiles } from "../platform/files/cachedFiles.web";
import { DRAFT_FILES_NAMESPACE, draftFiles } from "./draftFiles";
import { NEW_SESSION } from "./draftKeeper";
import { DRAFTS_NAMESPACE, drafts } from "./drafts";

const photo = { id: "f1", uri: "file:///shelf.png", name: "shelf.png", type: "image/png" };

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

test("two windows of a browser leave each other's drafts alone", async () => {
  const device = createDevice();
  const first = await startApp(device);
  await first.signIn("usr_mara");
  const inFirst = first.services.scope.get(drafts);
  inFirst.set("s1", "sent from the first");
  await first.clock.settle();
  const second = await startApp(device);
  const inSecond = second.services.scope.get(drafts);
  await second.clock.settle();

  inFirst.set("s1", "");
  inFirst.set("s2", "begun in the first");
  await first.clock.settle();
  inSecond.set("s3", "begun in the second");
  await second.clock.settle();
  expect(await device.storage.get(DRAFTS_NAMESPACE, "usr_mara")).toEqual({
    s2: "begun in the first",
    s3: "begun in the second",
  });
});

test("what is sent in one window takes no other words with it", async () => {
  const device = createDevice();
  const first = await startApp(device);
  await first.signIn("usr_mara");
  const inFirst = first.services.scope.get(drafts);
  const second = await startApp(device);
  const inSecond = second.services.scope.get(drafts);
  await second.clock.settle();
  for (const key of ["s1", NEW_SESSION]) {
    inFirst.set(key, "from the first");
    await first.clock.settle();
    inSecond.set(key, "from the second");
    await second.clock.settle();
  }

  inFirst.set("s1", "");
  inFirst.takeFirst(inFirst.get(NEW_SESSION))(true);
  await first.clock.settle();
  expect(await device.storage.get(DRAFTS_NAMESPACE, "usr_mara")).toEqual({
    s1: "from the second",
    new: "from the second",
  });
});

test("a window that opens while another one sends a first message leaves that alone", async () => {
  const device = createDevice();
  const held: string[] = [];
  const first = await startApp(device);
  await first.signIn("usr_mara");
  const inFirst = first.services.scope.get(drafts);
  device.storage.claims = {
    hold(name) {
      held.push(name);
      return () => void held.pop();
    },
    ofOthers: async () => held,
  };
  const ended = inFirst.takeFirst("on its way");
  await first.clock.settle();

  const second = await startApp(device);
  const inSecond = second.services.scope.get(drafts);
  inSecond.set("s1", "elsewhere");
  await second.clock.settle();
  expect({ ...inSecond.store.getState() }).toEqual({ s1: "elsewhere" });
  ended(false);
  await first.clock.settle();
  expect(await device.storage.get(DRAFTS_NAMESPACE, "usr_mara")).toEqual({
    s1: "elsewhere",
    new: "on its way",
  });
  expect(held).toEqual([]);
});

test("a first message whose sending nobody saw end is a draft again after a restart", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  const texts = app.services.scope.get(drafts);
  texts.takeFirst("arrived")(true);
  texts.takeFirst("on its way");
  texts.set(NEW_SESSION, "the next one");
  app.services.scope.get(draftFiles).takeFirst([photo]);
  await app.clock.settle();

  const next = await startApp(device);
  const restored = next.services.scope.get(drafts);
  await next.clock.settle();
  expect({ ...restored.store.getState() }).toEqual({ new: "the next one\non its way" });
  expect(next.services.scope.get(draftFiles).get(NEW_SESSION)).toEqual([]);
  await next.clock.settle();
  expect(next.services.scope.get(draftFiles).get(NEW_SESSION)).toEqual([photo]);

  const later = await startApp(device);
  const again = later.services.scope.get(drafts);
  await later.clock.settle();
  expect({ ...again.store.getState() }).toEqual({ new: "the next one\non its way" });
});

test("the device’s copy of a file goes with the last draft that names it", async () => {
  const gone: string[] = [];
  const letGo = async (uri: string) => void gone.push(uri);
  const app = await startApp(undefined, { cachedFiles: { ...cachedFiles, letGo } });
  await app.signIn("usr_mara");
  const files = app.services.scope.get(draftFiles);
  files.takeFirst([photo])(false);
  files.set("s1", [photo]);
  files.takeFirst([photo])(true);
  await app.clock.settle();
  expect(gone).toEqual([]);
  files.set("s1", []);
  await app.clock.settle();
  expect(gone).toEqual([photo.uri]);
});

test("a sign-out leaves no draft on the device, even one of a run that showed none", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  app.services.scope.get(drafts).set("s1", "private");
  app.services.scope.get(draftFiles).set("s1", [photo]);
  await app.clock.settle();
  const owners = () =>
    Promise.all([DRAFTS_NAMESPACE, DRAFT_FILES_NAMESPACE].map(device.storage.keys));
  expect(await owners()).toEqual([["usr_mara"], ["usr_mara"]]);

  const next = await startApp(device);
  await next.services.platform.auth.signOut();
  await next.clock.settle();
  expect(await owners()).toEqual([[], []]);
});
