import { expect, test } from "./journey";

const TYPED = "delete teh old logs pleese";
const CORRECTED = "delete teh old logs please";

test("what the keyboard corrects as Send is pressed goes out corrected, and once", async ({
  phone,
  service,
  system,
}) => {
  const sent = system === "ios" ? CORRECTED : TYPED;
  const ask = async (field: string, send: string) => {
    await phone.write(field, TYPED);
    phone.app.screen.keyboard.correction = CORRECTED;
    await phone.tap(send);
    await phone.see(sent);
    await phone.atRest();
    expect(phone.find(field)?.props.text, field).toBe("");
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
