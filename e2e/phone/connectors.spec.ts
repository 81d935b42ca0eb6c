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
