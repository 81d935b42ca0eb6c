/*
 * Starts the app on a test device, often twice on the same one, and checks what the drafts of
 * texts and files leave in its storage and show in each run. A second `startApp` stands for a
 * restart or for another browser window, since nothing ends the first. Drafts change in memory at
 * once, while restoring and writing wait in a queue, so where `settle` stands decides which state
 * the next step meets.
 */
import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { cachedFiles } from "../platform/files/cachedFiles.web";
import { DRAFT_FILES_NAMESPACE, draftFiles } from "./draftFiles";
import { NEW_SESSION } from "./draftKeeper";
import { DRAFTS_NAMESPACE, drafts } from "./drafts";

/**
 * Has the four text fields without which a stored file is dropped when drafts are read back.
 */
const photo = { id: "f1", uri: "file:///shelf.png", name: "shelf.png", type: "image/png" };

test("what was begun is there again after a restart, beside what is typed meanwhile", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  const texts = app.services.scope.get(drafts);
  texts.set("s1", "half a thou");
  texts.set("s1", "half a thought");
  texts.set("s2", "sent");
  // Plain objects inherit a member of this name, so the key shows that a draft isn't confused with
  // it.
  texts.set("constructor", "odd");
  // Stores "sent" first, so that emptying `s2` has to delete something from the device.
  await app.clock.settle();
  texts.set("s2", "");
  await app.clock.settle();

  const next = await startApp(device);
  const restored = next.services.scope.get(drafts);
  // Typed before the stored drafts are back: restoring has to merge with it, not replace it.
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
  // A write carries only the drafts that differ from what its window last read or wrote. The
  // second window read `s1` and didn't touch it, so it doesn't bring it back.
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
  // Ends in the same step, so the queued write sees only that `new` has gone. The device holds
  // "from the second" by then, not the "from the first" that this window knew, and a deletion
  // spares a text that differs.
  inFirst.takeFirst(inFirst.get(NEW_SESSION))(true);
  await first.clock.settle();
  expect(await device.storage.get(DRAFTS_NAMESPACE, "usr_mara")).toEqual({
    s1: "from the second",
    new: "from the second",
  });
});

/** A device on which several windows hear of each other, and the names that they hold. */
function createBrowser() {
  const device = createDevice();
  const { storage } = device;
  const { update } = storage;
  const listeners = new Set<(namespace: string, key: string) => void>();
  const held = new Set<string>();
  // Listeners are called after the write, so that they read the new value. The writing window
  // hears itself too, which changes nothing: the text equals the one it knows.
  storage.update = async (namespace, key, change) => {
    await update(namespace, key, change);
    for (const listener of listeners) listener(namespace, key);
  };
  storage.otherWindows = {
    onUpdate(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    hold(name) {
      held.add(name);
      return () => held.delete(name);
    },
    // Unlike the browser's version, this includes the window's own names. Drafts ask for them only
    // while they are restored.
    held: async () => [...held],
  };
  return { device, held };
}

test("a draft is the same in all windows, but for what is being written in one of them", async () => {
  const { device } = createBrowser();
  const first = await startApp(device);
  await first.signIn("usr_mara");
  const second = await startApp(device);
  const [inFirst, inSecond] = [first, second].map(({ services }) => services.scope.get(drafts));
  const { settle } = first.clock;
  await settle();
  inFirst?.set("s1", "begun in the first");
  await settle();
  expect(inSecond?.get("s1")).toBe("begun in the first");
  inSecond?.set("s1", "ended in the second");
  await settle();
  expect(inFirst?.get("s1")).toBe("ended in the second");

  inFirst?.set("s1", "");
  inFirst?.set("s2", "one");
  // Set before either window hears of the other. The second one's write comes last, so "another"
  // replaces "one" in both, while the deletion of `s1` still reaches the second.
  inSecond?.set("s2", "another");
  await settle();
  expect({ ...inSecond?.store.getState() }).toEqual({ s2: "another" });
  expect({ ...inFirst?.store.getState() }).toEqual({ s2: "another" });
});

test("a window that opens while another one sends a first message leaves that alone", async () => {
  const { device, held } = createBrowser();
  const first = await startApp(device);
  await first.signIn("usr_mara");
  const ended = first.services.scope.get(drafts).takeFirst("on its way");
  await first.clock.settle();

  const second = await startApp(device);
  const inSecond = second.services.scope.get(drafts);
  inSecond.set("s1", "elsewhere");
  await second.clock.settle();
  expect({ ...inSecond.store.getState() }).toEqual({ s1: "elsewhere" });
  // Turns the message back into a draft under `new`. The hold is let go in the queue behind that
  // write, so no window finds the message unheld too early.
  ended(false);
  await first.clock.settle();
  expect(await device.storage.get(DRAFTS_NAMESPACE, "usr_mara")).toEqual({
    s1: "elsewhere",
    new: "on its way",
  });
  expect(held.size).toBe(0);
});

test("a first message whose sending nobody saw end is a draft again after a restart", async () => {
  const device = createDevice();
  const app = await startApp(device);
  await app.signIn("usr_mara");
  const texts = app.services.scope.get(drafts);
  texts.takeFirst("arrived")(true);
  // The returned function is never called, as if the app had ended during the sending.
  texts.takeFirst("on its way");
  texts.set(NEW_SESSION, "the next one");
  app.services.scope.get(draftFiles).takeFirst([photo]);
  await app.clock.settle();

  const next = await startApp(device);
  const restored = next.services.scope.get(drafts);
  await next.clock.settle();
  expect({ ...restored.store.getState() }).toEqual({ new: "the next one\non its way" });
  // Asking for the service only starts the restoring, so the list is still empty here.
  expect(next.services.scope.get(draftFiles).get(NEW_SESSION)).toEqual([]);
  await next.clock.settle();
  expect(next.services.scope.get(draftFiles).get(NEW_SESSION)).toEqual([photo]);

  const later = await startApp(device);
  const again = later.services.scope.get(drafts);
  await later.clock.settle();
  // The second run stored the joined text and deleted the entry of the unsent message. Were that
  // left, "on its way" would be appended once more here.
  expect({ ...again.store.getState() }).toEqual({ new: "the next one\non its way" });
});

test("the device’s copy of a file goes with the last draft that names it", async () => {
  const gone: string[] = [];
  const letGo = async (uri: string) => void gone.push(uri);
  const app = await startApp(undefined, { cachedFiles: { ...cachedFiles, letGo } });
  await app.signIn("usr_mara");
  const files = app.services.scope.get(draftFiles);
  // For a moment no draft names the photo, between leaving the sent message and returning to
  // `new`. Copies are compared with the drafts only after the running step, so it is kept.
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

  // This run never asks for either drafts service, so the deletion can't depend on one having been
  // created.
  const next = await startApp(device);
  await next.services.platform.auth.signOut();
  await next.clock.settle();
  expect(await owners()).toEqual([[], []]);
});
