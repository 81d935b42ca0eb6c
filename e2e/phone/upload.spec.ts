import { randomBytes } from "node:crypto";
import { expect, test } from "./journey";
import { openScreen } from "./openScreen";

const MIB = 1024 * 1024;

test("files from the phone arrive in a project of their own, byte for byte", async ({
  phone,
  service,
}) => {
  const video = { name: "pond.mp4", type: "video/mp4", bytes: randomBytes(17 * MIB) };
  const notes = { name: "frogs.txt", type: "text/plain", bytes: Buffer.from("many\n") };
  phone.device.documents = [video, notes];
  await phone.signIn();
  openScreen(phone, "Upload");
  // The picker opens by itself.
  await phone.see("Set up environment");
  const project = service.projects.ownedBy("usr_mara").at(-1);
  const { files } = service.projects.get("usr_mara", project?.project_id ?? "");
  for (const { name, bytes } of [video, notes]) {
    expect(files.read(`${project?.name}/${name}`).equals(bytes), name).toBe(true);
  }
});

test("an upload’s sheet that is put away by mistake comes back, with the upload as it was", async ({
  phone,
  service,
}) => {
  const projects = () =>
    service.projects.ownedBy("usr_mara").filter(({ state }) => state !== "deleted").length;
  phone.device.documents = [
    { name: "frogs.txt", type: "text/plain", bytes: Buffer.from("many\n") },
  ];
  await phone.signIn();
  phone.open("projects");
  await phone.tap("New project");
  const before = projects();
  service.trouble.call({ operation: "storage.Part1", hold: true });
  await phone.tap("Upload a folder");
  await phone.until(() => service.trouble.holding > 0, "the upload");

  for (const putAway of [() => phone.tap("Close"), () => phone.back(), () => phone.dragAway()]) {
    await putAway();
    await phone.answer("Keep uploading");
    await phone.see("Cancel upload");
  }
  expect(projects()).toBe(before + 1);
  service.trouble.release();
  await phone.see("Set up environment");
  expect(projects()).toBe(before + 1);
  phone.dragAway();
  await phone.see("tide-clock");

  await phone.tap("New project");
  service.trouble.call({ operation: "storage.Part1", hold: true });
  await phone.tap("Upload a folder");
  await phone.until(() => service.trouble.holding > 0, "another upload");
  expect(projects()).toBe(before + 2);
  phone.dragAway();
  await phone.answer("Cancel upload");
  await phone.see("tide-clock");
  await phone.until(() => projects() === before + 1, "the project’s end");
});
