import { expect, test } from "./journey";

test("an iPhone’s sign-in outlives an update, but goes to no other phone and not to the next installation", async ({
  phone,
  system,
}) => {
  test.skip(system !== "ios", "Android deletes an app’s secrets with the app, and backs up none.");
  const { device } = phone;
  const { secrets, movingSecrets } = device;
  await phone.signIn();
  expect([...movingSecrets]).toEqual([]);

  // As the versions before left them.
  secrets.delete("wb.installed");
  for (const key of secrets.keys()) movingSecrets.add(key);
  phone.start();
  await phone.see("Menu");
  expect([...movingSecrets]).toEqual([]);

  const id = secrets.get("wb.device.id");
  device.databases.clear();
  device.installedAt += 1;
  phone.start();
  await phone.see(/^Continue with/);
  expect(secrets.get("wb.device.id")).not.toBe(id);
});

test("a secret that the phone refuses once is read again, and one that it always refuses doesn’t keep the app shut", async ({
  phone,
  system,
}) => {
  const { refusedSecrets, secrets } = phone.device;
  await phone.signIn();
  const id = secrets.get("wb.device.id");
  if (system === "android") {
    for (const key of secrets.keys()) refusedSecrets.set(key, 1);
    phone.start();
    await phone.see("Menu");
    expect(secrets.get("wb.device.id")).toBe(id);
  }

  refusedSecrets.set("wb.device.id", Number.POSITIVE_INFINITY);
  phone.start();
  if (system === "android") {
    await phone.see(/^Continue with/);
    expect(secrets.get("wb.device.id")).not.toBe(id);
  } else {
    // Until it is unlocked for the first time an iPhone refuses all, and loses none.
    await phone.see(/^Error/);
    expect(secrets.get("wb.device.id")).toBe(id);
  }
});
