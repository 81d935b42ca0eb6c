import { randomBytes } from "node:crypto";
import { filesOf } from "../attach";
import { expect, test } from "./journey";

const DAY_MS = 24 * 60 * 60_000;
const report = { name: "tides.pdf", type: "application/pdf", bytes: randomBytes(3000) };

test("a document is uploaded once the phone has copied it, and the copy goes with the message", async ({
  phone,
  service,
  system,
}) => {
  const { device } = phone;
  device.documents = [
    { name: "huge.mov", type: "video/quicktime", bytes: randomBytes(25 * 1024 * 1024 + 1) },
    { ...report, isStreamed: true },
  ];
  device.copiesSlowly = true;
  await phone.signIn();
  phone.open("chat/ses_swap");
  await phone.tap("Attach");
  await phone.tap("Choose File");
  await phone.see("tides.pdf");
  if (system === "android") {
    await phone.see("Uploading");
    // The one that is too large isn’t even copied.
    expect(device.files.size).toBe(1);
    device.copiesSlowly = false;
    device.finishCopies();
  }
  await phone.see("Ready");
  await phone.write("Message", "Read this");
  await phone.tap("Send");
  const sent = () => filesOf(service, "ses_swap", "Read this");
  await expect.poll(sent).toEqual([[report.name, "application/octet-stream", report.bytes]]);
  await expect.poll(() => device.files.size).toBe(0);
});

test("of ten files an iPhone sends four at once, and one that is removed holds up no other", async ({
  phone,
  service,
  system,
}) => {
  const { device } = phone;
  device.documents = Array.from({ length: 10 }, (_, i) => ({ ...report, name: `page ${i}.pdf` }));
  service.trouble.call({ operation: "storage.Put", hold: true, times: 10 });
  await phone.signIn();
  phone.open("chat/ses_swap");
  await phone.tap("Attach");
  await phone.tap("Choose File");
  await expect.poll(() => service.trouble.holding).toBe(system === "ios" ? 4 : 10);
  expect(device.keptOnBy.size, "what keeps the screen on").toBe(1);
  await phone.tap("Remove page 8.pdf");
  service.trouble.clear();
  await phone.until(() => !phone.find(/^Uploading/), "the end of the uploads");
  await phone.until(() => device.keptOnBy.size === 0, "a screen that may go dark");
  await phone.write("Message", "Read these");
  await phone.tap("Send");
  const sent = () => filesOf(service, "ses_swap", "Read these").length;
  await expect.poll(sent).toBe(9);
});

test("a draft’s file outlasts an update of the app and the clearing at its start", async ({
  phone,
  service,
}) => {
  const { device } = phone;
  device.documents = [report];
  await phone.signIn();
  await phone.tap("Ask or start a task…");
  await phone.write("What should we work on?", "Read this");
  await phone.tap("Attach");
  await phone.tap("Files");
  await phone.see("tides.pdf");
  await phone.atRest();

  device.write(`${device.cacheFolder}ImagePicker/forgotten.png`, randomBytes(3));
  device.write(`${device.cacheFolder}others/settings`, randomBytes(3));
  for (const file of device.files.values()) file.writtenAt -= DAY_MS + 1;
  device.write(`${device.cacheFolder}ImagePicker/new.png`, randomBytes(3));
  device.updateApp();
  phone.start();
  const left = () => [...device.files.keys()].map((uri) => uri.slice(device.cacheFolder.length));
  await phone.see("Menu");
  await expect.poll(() => left().length).toBe(3);
  expect(left().slice(1)).toEqual(["others/settings", "ImagePicker/new.png"]);

  await phone.tap("Ask or start a task…");
  await phone.see("tides.pdf");
  await phone.tap("Start");
  await phone.acceptRisks();
  const id = () => service.sessions.ownedBy("usr_mara").at(-1)?.record.session_id ?? "";
  const sent = () => filesOf(service, id(), "Read this");
  await expect.poll(sent).toEqual([[report.name, report.type, report.bytes]]);
  await expect.poll(() => left().length).toBe(2);
});

test("an upload can be cancelled while the phone still copies its files", async ({
  phone,
  system,
}) => {
  test.skip(system === "ios", "An iPhone copies them in no time, before the picker answers");
  const { device } = phone;
  device.documents = [report];
  device.copiesSlowly = true;
  await phone.signIn();
  phone.open("projects");
  await phone.tap("New project");
  await phone.tap("Upload a folder");
  await phone.until(() => device.files.size > 0, "the copy’s beginning");
  await phone.tap("Cancel upload");
  await phone.answer("Cancel upload");
  await phone.see("Upload canceled. Nothing was imported.");
  expect(device.files.size).toBe(1);
  device.finishCopies();
  await expect.poll(() => device.files.size).toBe(0);
});
