import { expect, test } from "./journey";
import { Reader } from "./reader";

test("by ear, cards tell which answers are chosen, and their buttons what they answer", async ({
  phone,
}) => {
  const reader = new Reader(phone);
  const chosen = () => reader.stops().flatMap(({ name, selected }) => (selected ? name : []));
  await phone.signIn();
  phone.open("chat/ses_fair");
  for (const answer of ["Sunday", "Saturday", "Cakes", "Seeds"]) {
    await reader.press("button", answer);
  }
  await expect.poll(chosen).toEqual(["Saturday", "Seeds", "Cakes"]);
  await reader.press("button", "Cakes");
  await expect.poll(chosen).toEqual(["Saturday", "Seeds"]);

  const denials = reader.stops().filter(({ name }) => name === "Deny");
  expect(denials.map(({ node }) => node.props.accessibilityHint)).toEqual([
    expect.stringMatching(/^Run this command\? for size in /),
    "Needs a secret Test key of the ticket shop",
    expect.stringMatching(/^Allow access to this location\? .*config$/),
  ]);
});

test("the chat on screen says what changes in it, once, and nothing that it was opened with", async ({
  phone,
  service,
}) => {
  // Whether a short run is heard to begin depends on how busy the machine is.
  const said = () => phone.device.announced.filter((text) => text !== "Processing");
  await phone.signIn();
  phone.open("chat/ses_newsletter");
  await phone.tap("Approve");
  const ended = expect.stringMatching(/^Worked for /);
  await expect.poll(said).toEqual([ended]);

  await phone.write("Message", "Publish it again.");
  await phone.tap("Send");
  await expect.poll(said).toEqual([ended, "Needs your OK"]);

  service.trouble.call({ operation: "session.SendMessage", times: 9, cut: true });
  await phone.write("Message", "And thank them.");
  await phone.tap("Queue");
  const unsent = "Couldn’t send: you’re offline. Try again";
  await expect.poll(said).toEqual([ended, "Needs your OK", unsent]);
});

test("an answer that fails after its user has gone home is told there", async ({
  phone,
  service: { trouble },
}) => {
  await phone.signIn();
  phone.open("chat/ses_newsletter");
  trouble.call({ operation: "session.AnswerApproval", hold: true, code: "FORBIDDEN" });
  await phone.tap("Approve");
  await phone.until(() => trouble.holding > 0, "the answer");
  phone.back();
  await phone.see("Recent");
  trouble.release();
  await phone.see(/^“Publish the March newsletter” still waits: /);
});
