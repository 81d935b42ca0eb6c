import { expect, test } from "./journey";

test("a request stays under the finger while the agent works on", async ({ phone, service }) => {
  const session = service.sessions.get("usr_mara", "ses_seeds");
  const add = (type: string, payload: object) =>
    service.sessions.append(session, type, { ...payload });
  await phone.signIn();
  phone.open("chat/ses_seeds");
  await phone.see("Message");
  add("approval", { approval_id: "a1", kind: "permission", detail: "rm -rf photos" });
  const deny = await phone.see("Deny");
  await phone.atRest();
  const top = () => phone.app.screen.frameOf(deny).y;
  const before = top();
  for (let step = 0; step < 9; step++) {
    const text = `Step ${step}.\n\n${"It finds a word in a file. ".repeat(9)}`;
    add("message", { role: "assistant", message_id: `m${step}`, text });
    await phone.see(`Step ${step}.`);
    await phone.atRest();
    expect(top()).toBe(before);
  }
});
