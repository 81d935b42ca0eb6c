import type { LocalService } from "@local-service/localService";
import { LOOK_MS } from "@/chat/parts/standing";
import { expect, test } from "./journey";
import type { Phone } from "./phone";

/** What the user has answered so far. */
const answersOf = ({ sessions }: LocalService) =>
  sessions
    .get("usr_mara", "ses_tides")
    .log.after(0)
    .flatMap(({ payload }) => (payload.status === "approval_resolved" ? [payload.decision] : []));

/** Where the finger goes for a button, once that takes presses. */
function spotOf(phone: Phone, name: string | RegExp): [x: number, y: number] | undefined {
  const control = phone.find(name);
  if (!control || !phone.takesTouches(control)) return undefined;
  const { x, y, width, height } = phone.app.screen.frameOf(control);
  return [x + width / 2, y + height / 2];
}

test("a touch that is meant for “Deny” grants nothing when a row has just moved the card", async ({
  phone,
  service,
}) => {
  const session = service.sessions.get("usr_mara", "ses_tides");
  const before = answersOf(service).length;
  const answers = () => answersOf(service).slice(before);
  const approval = { kind: "permission", tool: "Bash", detail: "rm -rf ~/photos" };
  session.scriptFor = () => [{ do: "ask", approval }];
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.write("Message", "Tidy up.");
  await phone.tap("Send");
  await phone.see("Deny");
  // For whoever sends something the list follows its end, and the card moves with it.
  await phone.write("Message", "And hurry.");
  await phone.tap("Queue");
  await phone.see("Queued message");
  await phone.until(() => !spotOf(phone, "Deny"), "a card that waits");
  const spot = await phone.until(() => spotOf(phone, "Deny"), "a card that takes presses");
  // Its row is as high as to bring another button under the finger.
  service.sessions.append(session, "tool", {
    tool_call_id: "step",
    tool: "Bash",
    input: { command: "make" },
    phase: "finished",
  });
  await phone.until(() => spotOf(phone, "Deny")?.[1] !== spot[1], "a card that has moved");
  phone.tapAt(...spot);
  await phone.until(() => answers().length > 0 || !spotOf(phone, "Deny"), "a card that waits");
  // Whoever has touched the list finds the card in its place from then on.
  const question = await phone.see("Run this command?");
  phone.press(question);
  await phone.atRest();
  const { y } = phone.app.screen.frameOf(question);
  const text = "It finds a word in a file. ".repeat(9);
  service.sessions.append(session, "message", { role: "assistant", message_id: "next", text });
  await phone.see(/It finds a word/);
  await phone.atRest();
  expect(phone.app.screen.frameOf(question).y).toBeCloseTo(y);
  await phone.tap("Deny");
  await expect.poll(answers).toEqual(["deny"]);
});

test("a touch answers the request that it was meant for though another comes just then, and that one shows next", async ({
  phone,
  service,
}) => {
  const TRIES = 6;
  const session = service.sessions.get("usr_mara", "ses_tides");
  const before = answersOf(service).length;
  // The end of the turn would take all open requests away.
  session.scriptFor = () =>
    Array.from({ length: TRIES + 1 }, (_, at) => ({
      do: "ask",
      approval: { kind: "permission", tool: "Bash", detail: `make part${at}` },
    }));
  const add = (type: string, payload: object) =>
    service.sessions.append(session, type, { ...payload });
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.write("Message", "Make all.");
  await phone.tap("Send");
  /** Where the finger goes for it, once it shows above the composer. */
  const inSight = (name: string | RegExp) =>
    phone.until(() => {
      const spot = spotOf(phone, name);
      const composer = phone.find("Message");
      const isAbove = spot && composer && spot[1] < phone.app.screen.frameOf(composer).y;
      return isAbove && spot[1] > 0 && spot;
    }, `${name} in sight`);
  for (let at = 0; at < TRIES; at++) {
    const spot = await inSight("Approve");
    const other = { approval_id: `other${at}` };
    add("approval", { ...other, kind: "permission", detail: `ls folder${at}` });
    await new Promise((resolve) => setTimeout(resolve, at * 50));
    phone.tapAt(...spot);
    await expect.poll(() => answersOf(service)[before + 2 * at]).toBe("allow");
    await inSight(new RegExp(`ls folder${at}$`));
    add("status", { ...other, status: "approval_resolved", decision: "deny" });
    add("message", { role: "assistant", message_id: `m${at}`, text: `Part ${at} is made.` });
    await phone.see(`Part ${at} is made.`);
    await phone.atRest();
    // By then the next card has noticed that it was moved.
    await new Promise((resolve) => setTimeout(resolve, 2 * LOOK_MS));
  }
});
