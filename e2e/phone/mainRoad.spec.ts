import { filesOf } from "../attach";
import { HEARD } from "./expo/voice";
import { expect, test } from "./journey";
import { KEYBOARD_TOP } from "./keyboard";

const TITLE = "Publish the new shelf";
const UNSENT = "Thanks, that was all";

test("the main road: sign in, start, approve, attach, dictate, go back, start the app again, sign out", async ({
  phone,
  service,
  system,
}) => {
  await phone.tap(/^Continue with/);
  await phone.tap("Ask or start a task…");
  await phone.write("What should we work on?", TITLE);
  await phone.tap("Start");
  await phone.acceptRisks();
  await phone.tap("Approve");
  await phone.see(/^It’s live\./);

  const session = service.sessions.ownedBy("usr_mara").at(-1);
  if (!session) throw new Error("The service knows no new session");
  const { log, record } = session;
  await phone.tap("Attach");
  await phone.tap("Photo Library");
  await phone.see("Ready");
  await phone.tap("Voice input");
  await phone.tap("Stop recording");
  await expect.poll(() => phone.find("Message")?.props.text).toBe(HEARD);
  await phone.tap("Send");
  const { name, type, bytes } = phone.device.photo;
  const sentFiles = () => filesOf(service, record.session_id, HEARD);
  await expect.poll(() => sentFiles().length).toBe(1);
  expect(sentFiles()).toEqual([[name, type, bytes]]);
  expect(phone.device.announced).not.toContain("Voice input stopped unexpectedly.");

  service.trouble.call({ operation: "session.SendMessage", times: 9, cut: true });
  await phone.write("Message", UNSENT);
  const composerEnd = async () => {
    const { y, height } = phone.app.screen.frameOf(await phone.see("Send"));
    return y + height;
  };
  await expect.poll(composerEnd, "the composer above the keyboard").toBeLessThan(KEYBOARD_TOP);
  await phone.tap("Send");
  await phone.see("Retry");
  phone.back();
  await phone.see("Recent");
  phone.start();
  await phone.tap(TITLE);
  await phone.see(UNSENT);
  service.trouble.clear();
  await phone.tap("Retry");
  const isSent = () => log.after(0).some(({ payload }) => payload.text === UNSENT);
  await expect.poll(isSent).toBe(true);

  phone.back();
  await phone.see("Recent");
  await phone.tap("Menu");
  await phone.tap("Mara Lindqvist · Settings");
  await phone.tap("Dark");
  await expect.poll(() => phone.device.systemViews, "dialogs and keyboard").toBe("dark");
  await expect.poll(() => phone.statusBar).toBe("light-content");
  phone.device.write(`${phone.device.cacheFolder}image_cache/tides.cnt`, Buffer.from("seen"));
  await phone.tap("Sign out");
  await phone.see(/^Continue with/);
  const left = system === "ios" ? ["wb.installed", "wb.device.id"] : ["wb.device.id"];
  await expect.poll(() => [...phone.device.secrets.keys()]).toEqual(left);
  expect([...phone.device.files.keys()]).toEqual([]);
});
