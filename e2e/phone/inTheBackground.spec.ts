import { filesOf } from "../attach";
import { expect, test } from "./journey";
import { openScreen } from "./openScreen";

test("a notification that leads back to the app in the middle of a sign-in opens once that is done", async ({
  phone,
}) => {
  const { device } = phone;
  device.lingers = true;
  await phone.tap(/^Continue with/);
  const finish = await phone.until(() => device.finishInBrowser, "the sign-in page");
  phone.leave();
  phone.pressNotification("ses_tides");
  await phone.atRest();
  phone.leave();
  finish();
  await phone.see(/Nothing is broken/);
});

test("whoever gives up a sign-in and begins another may sign in on the page of either", async ({
  phone,
}) => {
  const { device } = phone;
  device.lingers = true;
  const begin = async () => {
    device.finishInBrowser = undefined;
    await phone.tap(/^Continue with/);
    return phone.until(() => device.finishInBrowser, "the sign-in page");
  };
  for (const _ of ["once", "twice"]) {
    await begin();
    phone.comeBack();
    await phone.tap("Cancel");
  }
  const finish = await begin();
  finish();
  await phone.see("Menu");
});

test("a sign-in in the browser is finished even if Android ends the app’s window meanwhile, or the app", async ({
  phone,
  system,
}) => {
  test.skip(system !== "android", "An iPhone’s browser for signing in lasts as long as its app.");
  const { device } = phone;
  const remakeWindow = () => {
    phone.endWindow();
    phone.openWindow();
  };
  const ends = {
    "the window, and it is opened by the link": () => phone.endWindow(),
    "the window, and it is opened before": remakeWindow,
    "the app": () => phone.close(),
  };
  for (const [what, end] of Object.entries(ends)) {
    await test.step(what, async () => {
      device.finishInBrowser = undefined;
      device.lingers = true;
      await phone.tap(/^Continue with/);
      const finish = await phone.until(() => device.finishInBrowser, "the sign-in page");
      await phone.atRest();
      end();
      finish();
      await phone.see("Menu");
      phone.open("settings");
      await phone.tap("Sign out");
    });
  }
});

test("a session with a photo starts though its user leaves right after the press", async ({
  phone,
  service,
}) => {
  await phone.signIn();
  await phone.tap("Ask or start a task…");
  await phone.write("What should we work on?", "Frame this");
  await phone.tap("Attach");
  await phone.tap("Photo Library");
  await phone.see("Remove dial.png");
  await phone.tap("Start");
  await phone.acceptRisks();
  phone.leave();
  const sent = () => {
    const { record } = service.sessions.ownedBy("usr_mara").at(-1) ?? {};
    return record && filesOf(service, record.session_id, "Frame this").length;
  };
  await expect.poll(sent).toBe(1);
});

test("an upload that is cut off goes on once a notification has led back to the app", async ({
  phone,
  service,
}) => {
  const { device } = phone;
  device.documents = [{ name: "frogs.txt", type: "text/plain", bytes: Buffer.from("many\n") }];
  await phone.signIn();
  phone.open("projects");
  await phone.tap("New project");
  service.trouble.call({ operation: "storage.Part1", hold: true, cut: true });
  await phone.tap("Upload a folder");
  await phone.until(() => service.trouble.holding > 0, "the upload");
  await phone.until(() => device.keptOnBy.size === 1, "a screen that stays on");

  phone.leave();
  service.trouble.release();
  await phone.atRest();
  phone.pressNotification("ses_tides");
  await phone.see(/Nothing is broken/);
  phone.back();
  await phone.see("Set up environment");
  await phone.until(() => device.keptOnBy.size === 0, "a screen that may go dark");
});

test("a menu closes when a notification or a link leads elsewhere, and opens again", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("chat/ses_swap");
  await phone.tap("Attach");
  await phone.see("Photo Library");
  phone.leave();
  phone.pressNotification("ses_tides");
  await phone.see(/Nothing is broken/);

  await phone.tap("Attach");
  await phone.see("Photo Library");
  phone.open("projects");
  await phone.see("tide-clock");
  phone.back();
  await phone.tap("Attach");
  await phone.see("Photo Library");
});

test("a window that Android ends and makes anew has the chosen look, the phone’s language, the begun message and the one connection", async ({
  phone,
  service,
  system,
}) => {
  test.skip(system !== "android", "An iPhone’s window lasts as long as its app.");
  const { device } = phone;
  await phone.signIn();
  phone.open("settings");
  await phone.tap("Dark");
  await expect.poll(() => device.systemViews).toBe("dark");
  phone.open("chat/ses_tides");
  await phone.write("Message", "And the moon");
  phone.open("connectors");
  device.lingers = true;
  await phone.tap("Connect");
  await phone.until(() => device.finishInBrowser, "the browser’s page");

  for (let round = 0; round < 2; round += 1) {
    phone.endWindow();
    await phone.until(() => phone.shown().length === 0, "the end of the window");
    device.systemViews = "";
    phone.openWindow();
    await phone.see("Recent");
    await phone.atRest();
    expect([device.systemViews, service.hub.size]).toEqual(["dark", 1]);
    expect(phone.find(/interrupted/), "an errand that still goes on").toBeUndefined();
  }
  phone.open("chat/ses_tides");
  await expect.poll(() => phone.find("Message")?.props.text).toBe("And the moon");

  device.language = "zh-CN";
  phone.endWindow();
  phone.openWindow();
  await phone.see("最近");
});

test("a question that comes up while its user is in another app waits for their return", async ({
  phone,
  service: { trouble },
}) => {
  await phone.signIn();
  openScreen(phone, "AdminRisk", { mode: "enable" });
  trouble.call({ operation: "workspace.UpdateSettings", hold: true, code: "FORBIDDEN" });
  const accept = await phone.see("Turn on");
  await phone.until(() => {
    // It takes no press for a moment.
    phone.press(accept);
    return trouble.holding > 0;
  }, "the request");
  phone.leave();
  trouble.release();
  await phone.atRest();
  phone.comeBack();
  await phone.answer("OK");
});

test("an app that the system ends while its user is in the browser goes on with that at its next start, or says so", async ({
  phone,
  system,
}) => {
  const { device } = phone;
  const endInBrowser = async () => {
    await phone.until(() => device.finishInBrowser, "the browser's page");
    await phone.atRest();
    device.finishInBrowser = undefined;
    phone.start();
  };
  device.lingers = true;
  await phone.tap(/^Continue with/);
  await endInBrowser();
  if (system === "android") await phone.tap("Cancel");
  else await phone.see("Signing in was interrupted. Try again.");

  device.lingers = false;
  await phone.signIn();
  device.lingers = true;
  phone.open("connectors");
  await phone.tap("Connect");
  await endInBrowser();
  await phone.see("Connecting was interrupted. Try again.");
});

test("a web page whose process the phone has ended begins anew, but not again and again", async ({
  phone,
  system,
}) => {
  await phone.signIn();
  openScreen(phone, "Preview", { sessionId: "ses_seeds" });
  const page = () => phone.shown().find(({ type }) => type === "RNCWebView");
  const endProcess = async () => {
    const ended = await phone.until(page, "a page");
    const event = system === "ios" ? "topContentProcessDidTerminate" : "topRenderProcessGone";
    phone.app.screen.tree.fireByUser(ended, event);
    await phone.atRest();
    return () => page()?.tag !== ended.tag;
  };
  phone.leave();
  const hasBegunAnew = await endProcess();
  expect(hasBegunAnew()).toBe(false);
  phone.comeBack();
  await phone.until(hasBegunAnew, "a new page");
  expect((await endProcess())()).toBe(false);
});

test("a field above the keyboard is where it was once the phone is unlocked", async ({ phone }) => {
  await phone.signIn();
  for (const [path, field] of [
    ["chat/ses_tides", "Message"],
    ["new", "What should we work on?"],
  ] as const) {
    phone.open(path);
    const frameAfter = async (text: string) => {
      await phone.write(field, text);
      await phone.atRest();
      return phone.app.screen.frameOf(await phone.see(field));
    };
    const frame = await frameAfter("Whose turn is it?");
    phone.leave();
    phone.comeBack();
    expect(await frameAfter("Whose turn is it"), path).toEqual(frame);
    phone.back();
  }
});

test("how long ago something was is right as soon as the phone is unlocked", async ({ phone }) => {
  await phone.signIn();
  const someMinutes = /^\d+m$/;
  await phone.see(someMinutes);
  await phone.sleep(3 * 60 * 60_000);
  phone.comeBack();
  await phone.atRest();
  expect(phone.find(someMinutes)?.props).toBeUndefined();
  // A midnight may lie between.
  await phone.see(/^(3h|Yesterday)$/);
});
