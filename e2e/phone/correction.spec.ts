import { expect, test } from "./journey";
import type { ViewNode } from "./viewTree";

const TYPED = "Is the clock right?\nAnswer me pleese";
const CORRECTED = "Is the clock right?\nAnswer me please";

test("what the keyboard corrects as Send is pressed goes out corrected, and once", async ({
  phone,
  service,
  system,
}) => {
  const sent = system === "ios" ? CORRECTED : TYPED;
  const ask = async (field: string, send: string) => {
    const heightOf = (node: ViewNode) => phone.app.screen.frameOf(node).height;
    await phone.see(field);
    await phone.atRest();
    const empty = heightOf(await phone.see(field));
    await phone.write(field, TYPED);
    await phone.atRest();
    expect(heightOf(await phone.see(field)), field).toBeGreaterThan(empty);
    phone.app.screen.keyboard.correction = CORRECTED;
    await phone.tap(send);
    await phone.see(sent);
    await phone.atRest();
    const box = await phone.see(field);
    expect([box.props.text, heightOf(box)], field).toEqual(["", empty]);
  };
  await phone.signIn();
  phone.open("chat/ses_tides");
  const goOn = service.agent.holdAfter("thinking");
  await ask("Message", "Send");
  await phone.see("Stop");
  goOn();
  const messages = service.sessions.ownedBy("usr_mara").flatMap(({ log }) => log.after(0));
  expect(messages.flatMap(({ payload: { text } }) => (text === sent ? text : []))).toEqual([sent]);

  await phone.tap("Task summary");
  await phone.tap("Side chat");
  await ask("Side chat message", "Send side chat");
  phone.dragAway();
  phone.back();
  await phone.tap("Menu");
  await phone.tap("Assistant");
  await ask("Ask the assistant", "Send");
});

test("so does what another button sends or keeps", async ({ phone, service, system }) => {
  const kept = system === "ios" ? CORRECTED : TYPED;
  const write = async (field: string, press: string) => {
    await phone.write(field, TYPED);
    phone.app.screen.keyboard.correction = CORRECTED;
    await phone.tap(press);
  };
  await phone.signIn();
  phone.open("chat/ses_tides");
  service.agent.holdAfter("thinking");
  await phone.write("Message", "Is it late?");
  await phone.tap("Send");
  await phone.see("Processing");
  await phone.tap("Is it late?");
  await phone.tap("Edit");
  await write("Edit message", "Stop & send");
  await phone.until(() => !phone.find("Edit message"), "the end of the edit");
  await phone.see(kept);

  phone.open("schedules");
  await phone.tap("New schedule");
  await phone.write("Name", "Clock");
  await write("Instruction", "Create");
  await phone.tap(/^Clock/);
  expect((await phone.see("Instruction")).props.text).toBe(kept);
});
