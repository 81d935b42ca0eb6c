import { expect, test } from "./journey";

test("an app is connected in the system's browser, and its link leads back", async ({
  phone,
  service,
}) => {
  await phone.tap(/^Continue with/);
  await phone.tap("Menu");
  await phone.tap("Mara Lindqvist · Settings");
  await phone.tap("Connectors");
  await phone.tap("Connect");
  await phone.see("Connected Seed Exchange · mara@example.com");
  await phone.see("Connected · mara@example.com");
  const { grants } = service.connectors.of("usr_mara");
  expect(grants.at(-1)).toMatchObject({ provider: "seed-exchange", status: "active" });
});

test("an app is connected even if the phone ends Corvane or its window meanwhile", async ({
  phone,
  service,
  system,
}) => {
  const { device } = phone;
  const connectors = service.connectors.of("usr_mara");
  await phone.signIn();
  const ends = [
    { end: () => phone.close(), says: "Connected" },
    { end: () => phone.endWindow(), says: "Connected Seed Exchange · mara@example.com" },
  ];
  // An iPhone’s window lasts as long as its app.
  for (const { end, says } of ends.slice(0, system === "ios" ? 1 : 2)) {
    device.finishInBrowser = undefined;
    device.lingers = true;
    phone.open("connectors");
    await phone.tap("Connect");
    const finish = await phone.until(() => device.finishInBrowser, "the browser’s page");
    await phone.atRest();
    end();
    finish();
    await phone.see(says);
    const grant = connectors.grants.at(-1);
    expect(grant).toMatchObject({ provider: "seed-exchange", status: "active" });
    connectors.revoke(grant?.connector_ref ?? "");
  }
});
