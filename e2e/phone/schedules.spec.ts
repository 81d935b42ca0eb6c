import { expect, test } from "./journey";
import { Reader } from "./reader";

test("somebody who can’t see the field hears why a typed time won’t do", async ({
  phone,
  system,
}) => {
  test.skip(system === "android", "Android asks with its own clock.");
  const reader = new Reader(phone);
  await phone.signIn();
  phone.open("schedules");
  await phone.tap("New schedule");
  await phone.tap(/^Time of day/);
  await reader.write("Hour", "27");
  await phone.tap("OK");
  await reader.write("Hour", "7");
  await reader.write("Minute", "75");
  await phone.tap("OK");
  const reasons = ["Enter an hour from 0 to 23", "Enter a minute from 0 to 59"];
  await expect.poll(() => phone.device.announced).toEqual(reasons);
});

test("Android’s own clock has buttons in the app’s language", async ({ phone, system }) => {
  test.skip(system === "ios", "An iPhone shows the app’s dialog.");
  await phone.signIn();
  phone.open("schedules");
  await phone.tap("New schedule");
  await phone.see(/^Time of day.*09:00/);
  await phone.tap(/^Time of day/);
  await phone.answer("Cancel");
  await phone.tap(/^Time of day/);
  await phone.answer("OK");
  await phone.see(/^Time of day.*10:00/);
});

test("what is written for a new schedule waits beneath another one that a notification opens", async ({
  phone,
  service,
}) => {
  const name = () => phone.find("Name")?.props.text;
  await phone.signIn();
  phone.open("schedules");
  await phone.tap("New schedule");
  await phone.write("Name", "Air the seed room");
  phone.leave();
  phone.pressNotification("sch_tides", { ref: "schedule:sch_tides" });
  await expect.poll(name).toBe(service.schedules.of("usr_mara").get("sch_tides").name);
  phone.dragAway();
  await expect.poll(name).toBe("Air the seed room");
});
