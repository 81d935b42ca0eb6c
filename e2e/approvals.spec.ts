/*
 * Plays through what can happen to requests for approval, questions, secrets and queued messages
 * in a chat, on one device or two. The tests act on the page as a user would, and reach into the
 * service in the same process to script the agent, append to a session, make calls fail or close
 * sockets. They then compare what the page shows with what the service's session holds. Faults are
 * set before the press they should meet, and cleared once their effect is visible, so the order of
 * these steps matters.
 */
import type { Step, TurnScript } from "@local-service/agent/turnScript";
import type { LocalService } from "@local-service/localService";
import { holdMessage } from "@local-service/sessions/holdMessage";
import type { Page } from "@playwright/test";
import { answer, button, message, pressUntil, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { storedData } from "./storedData";

const LOST = "Can’t reach the server";
/** The longer an outage, the longer the client waits before it tries again: up to half a minute. */
const AFTER_OUTAGE = { timeout: 40_000 };

/** In the chat, not in what a screen reader is told. */
const text = (page: Page, words: string) =>
  page.getByRole("main").getByText(words, { exact: true });
const sessionOf = ({ sessions }: LocalService, id: string) => sessions.get("usr_mara", id);

test("an approval is answered on one device, and the others learn of it", async ({
  page,
  service,
  browser,
  baseURL,
  viewport,
}) => {
  // Triples the time limit of the test.
  test.slow(true, "Two devices sign in");
  const other = await browser.newPage({ baseURL, viewport });
  await openChatAt(page, "ses_newsletter");
  await openChatAt(other, "ses_newsletter");
  await expect(button(other, "Approve")).toBeVisible();

  // The failures are used up by the first press, which ends in an alert. The card has to stay
  // answerable after that, so that the second press gets through.
  service.trouble.call({ operation: "session.AnswerApproval", status: 502, times: 3 });
  await answer(button(page, "Approve"));
  await expect(page.getByRole("alert")).toContainText("temporarily unavailable");
  await answer(button(page, "Approve"));
  for (const device of [page, other]) {
    await expect(text(device, "Allowed once")).toBeVisible();
    await expect(device.getByText("412 readers have it")).toBeVisible();
  }

  // This time the first device hears nothing of the other's answer, and gives its own.
  await write(page, "Make the posters.");
  await expect(button(page, "Approve")).toBeVisible();
  await expect(button(other, "Deny")).toBeVisible();
  // From here on the first device isn't told of the denial, so its card still offers Approve.
  service.hub.silence();
  await answer(button(other, "Deny"));
  await expect(text(other, "Denied")).toBeVisible();
  // Holds back the messages that would show the outcome. What the first device says next can thus
  // come only from the reply to its own late answer; "Denied" follows once the hold is cleared.
  service.trouble.call({ operation: "messaging.FetchMessages", hold: true });
  await answer(button(page, "Approve"));
  await expect(text(page, "Handled on another device")).toBeVisible();
  service.trouble.clear();
  await expect(text(page, "Denied")).toBeVisible();
  await other.close();
});

test("a press approves what was read, not what has just come up in its place", async ({
  page,
  service,
}) => {
  const ask = (detail: string, allowed?: TurnScript): Step => ({
    do: "ask",
    approval: { kind: "permission", tool: "Bash", detail },
    allowed,
  });
  const session = sessionOf(service, "ses_tides");
  // Allowing the first command at once brings up a second, harmful one, whose button takes the
  // place of the first.
  session.scriptFor = () => [ask("ls -la", [ask("rm -rf ~")])];
  // The page's time stands still while the journey looks, however long the machine takes for that.
  await page.clock.install();
  await openChatAt(page, "ses_tides");
  await write(page, "Tidy up.");
  const approve = button(page, "Approve");
  await expect(approve).toBeVisible();
  // The clock can only be paused at a time still to come. If the machine takes more than a second
  // between reading the time and pausing, the attempt fails and is made again with a fresh time.
  await expect(async () => {
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
  }).toPass();
  // Gives the first card the time it needs before it accepts a press.
  await page.clock.runFor(1000);
  const spot = await approve.boundingBox();
  // Clicks a fixed point rather than the button, as a finger would that is already on its way. A
  // click through the locator would look for the button anew and wait until it can be pressed.
  const press = () => page.mouse.click((spot?.x ?? 0) + 20, (spot?.y ?? 0) + 10);

  await press();
  // Moves the page's time on in steps of 20 ms, so that hardly any of it has passed for the second
  // card when its text is first seen.
  await expect(async () => {
    await page.clock.runFor(20);
    await expect(page.getByText("rm -rf ~")).toBeVisible({ timeout: 1 });
  }).toPass();
  // Pressed at once and again 600 ms later, the new card must ignore both. The comparison of the
  // boxes shows that the presses did hit its button, so they weren't ignored for having missed.
  await press();
  await page.clock.runFor(600);
  await press();
  expect(await approve.boundingBox()).toEqual(spot);
  // A card may find its place only after it has come.
  await page.clock.runFor(400);
  // Had one of the early presses counted, the script would be at its end and the session idle.
  expect(session.state).toBe("waiting");
  await press();
  await expect.poll(() => session.state).toBe("idle");
});

test("a command reads as it will run, on every line, and is copied as it is", async ({
  page,
  service,
}) => {
  // The first and last lines begin with a right-to-left letter. If the text took its direction
  // from that, the "#" would move to the other side and what is only a comment would read like a
  // command.
  const detail = "\u05D0 # rm -rf ~\nmake all --out a --out b --out c --out d\n\u05D0 # ls";
  const approval = { kind: "permission", tool: "Bash", detail };
  sessionOf(service, "ses_tides").scriptFor = () => [{ do: "ask", approval }];
  await openChatAt(page, "ses_tides");
  await write(page, "Tidy up.");
  const command = page.getByRole("main").getByText("rm -rf ~");
  await command.selectText();
  // The selection must equal the command to the letter, so marks added for the display may not end
  // up in the copy.
  expect(await page.evaluate(() => getSelection()?.toString())).toBe(detail);

  const letters = await command.evaluate((element) => {
    const found: { letter: string; left: number; top: number }[] = [];
    // The command may be spread over several text nodes. Walking them in order gives one list, in
    // which a letter has the same index as in `detail`.
    const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      // Spreading a string goes by code points, while a range counts UTF-16 units. The two agree
      // as long as `detail` has no character beyond the basic plane, such as an emoji.
      for (const [at, letter] of [...(text.textContent ?? "")].entries()) {
        const range = new Range();
        range.setStart(text, at);
        range.setEnd(text, at + 1);
        const { left, top } = range.getBoundingClientRect();
        found.push({ letter, left, top });
      }
    }
    return found;
  });
  const placeOf = (index: number) => letters[index] ?? { left: 0, top: 0 };
  // The letter at the start of the line has to stand left of the "#" two places on.
  for (const { index } of detail.matchAll(/\u05D0 #/g)) {
    expect(placeOf(index).left).toBeLessThan(placeOf(index + 2).left);
  }
  // Browsers may break a line after a hyphen. The first hyphen and the "o" two places on must be
  // at the same height, so an option isn't torn from its dashes.
  for (const { index } of detail.matchAll(/--out/g)) {
    expect(placeOf(index + 2).top).toBe(placeOf(index).top);
  }

  await page.setViewportSize({ width: 360, height: 640 });
  await pressUntil(button(page, "Approve"), text(page, "Allowed once"));
  const pill = await text(page, "Allowed once").locator("..").boundingBox();
  // Leaves at least 16 px free at the right edge of a screen 360 px wide.
  expect((pill?.x ?? 0) + (pill?.width ?? 0)).toBeLessThanOrEqual(344);
});

test("a secret is in its one request and nowhere else, also when that fails", async ({
  page,
  service,
  browser,
  baseURL,
  viewport,
}) => {
  const SECRET = "correct-horse-9431";
  const traces: string[] = [];
  // Has line breaks, which a password field drops from pasted text. It also contains SECRET, so
  // one search through the traces finds either.
  const KEY = `-----BEGIN A KEY-----\n${SECRET}\n-----END A KEY-----\n`;
  const carriers: string[] = [];
  let provided: unknown;
  // The listeners are in place before the chat opens, so that its first requests and frames are
  // gathered too.
  service.log = (line) => traces.push(line);
  page.on("console", (line) => traces.push(line.text()));
  page.on("pageerror", (error) => traces.push(String(error.stack)));
  page.on("framenavigated", (frame) => traces.push(frame.url()));
  page.on("websocket", (socket) => {
    socket.on("framesent", ({ payload }) => traces.push(String(payload)));
    socket.on("framereceived", ({ payload }) => traces.push(String(payload)));
  });
  page.on("request", (request) => {
    // The address and headers of a request go to the traces, but its body doesn't: that is the one
    // place where the secret may be.
    traces.push(request.url(), JSON.stringify(request.headers()));
    if (!request.postData()?.includes(SECRET)) return;
    carriers.push(request.url());
    // Overwritten by each request that carries the secret, so in the end it holds what the last
    // one sent, which is the pasted key.
    provided = request.postDataJSON().secret_value;
  });
  test.slow(true, "Two devices sign in");
  await page.context().grantPermissions(["clipboard-read", "clipboard-write"]);
  const other = await browser.newPage({ baseURL, viewport });
  await openChatAt(page, "ses_tides");
  await openChatAt(other, "ses_tides");
  const field = page.locator("input[type=password]");

  await write(page, "Unlock the archive.");
  await field.fill(SECRET);
  service.trouble.call({ operation: "session.AnswerApproval", code: "INTERNAL" });
  await answer(button(page, "Submit"));
  // Looks right after the failure, when a draft or an error report could have kept the secret.
  traces.push(await page.getByRole("alert").innerText(), ...(await storedData(page)));
  await answer(button(page, "Submit"));
  await expect(text(other, "Answered")).toBeVisible();
  await expect(page.getByText("Last year had 31 stalls.")).toBeVisible();

  // The first turn has to be over, or the next message wouldn't start one of its own straight
  // away.
  await expect(button(page, "Stop")).toHaveCount(0);
  await write(page, "Use the payment key.");
  await page.evaluate((key) => navigator.clipboard.writeText(key), KEY);
  await answer(field);
  await page.keyboard.press("Control+V");
  await field.press("Enter");
  // The second device never sent the secret, but its page and storage are searched as well, since
  // it is told of the answers.
  for (const device of [page, other]) {
    await expect(text(device, "Provided")).toBeVisible();
    await expect(device.getByText("all nine payment tests pass")).toBeVisible();
    traces.push(await device.content(), ...(await storedData(device)));
  }
  const { log, record } = sessionOf(service, "ses_tides");
  traces.push(JSON.stringify([log.after(0), record]));
  traces.push(await page.evaluate(() => JSON.stringify(history.state)));
  expect(traces.filter((trace) => trace.includes(SECRET))).toEqual([]);
  expect(provided).toBe(KEY);
  // Three requests carry it: the one that failed, its repetition, and the one with the key. None
  // has it in its address.
  expect(carriers).toEqual(Array(3).fill(expect.stringMatching(/\/v1\/approvals\/\w+:answer$/)));
  await other.close();
});

test("a card keeps its picks and words while others are answered and while it is far away", async ({
  page,
  service,
}) => {
  test.slow();
  await openChatAt(page, "ses_fair");
  const command = page.getByRole("button", { name: "for size in" });
  // Without a box the height is NaN, and no number is greater than that, so the check below fails
  // instead of passing by accident.
  const folded = (await command.boundingBox())?.height ?? Number.NaN;
  await answer(command);
  await expect.poll(async () => (await command.boundingBox())?.height).toBeGreaterThan(folded);
  await answer(button(page, "Auto-approve for this session"));
  await expect(text(page, "Auto-approved for this session")).toBeVisible();

  const opening = page.getByRole("group", { name: "When does the fair open?" });
  await answer(button(page, "Cakes"));
  await answer(button(page, "Seeds"));
  await opening.getByRole("textbox").fill("At nine");
  // Another request doesn't take the list away from whoever is writing.
  const session = sessionOf(service, "ses_fair");
  const request = { approval_id: "late", kind: "permission", detail: "date +%A" };
  // Comes while the text field has the focus. The request must be in the document and yet out of
  // sight, which shows that the list hasn't scrolled to it.
  service.sessions.append(session, "approval", request);
  await expect(page.getByText("date +%A")).toBeAttached();
  await opening.getByRole("textbox").pressSequentially(" sharp", { delay: 100 });
  await expect(page.getByText("date +%A")).not.toBeInViewport();
  await opening.getByRole("textbox").blur();

  // Enough lines to push the card so far away that the list takes it out of the document.
  for (let note = 0; note < 150; note++) {
    const words = `Note ${note}\n\nof\n\nmany\n\nlines`;
    service.sessions.append(session, "message", {
      role: "assistant",
      message_id: `m${note}`,
      text: words,
    });
  }
  const scrollUntil = async (by: number, count: number) => {
    // A wheel turns what lies under the pointer, so the pointer goes over the chat first.
    await page.mouse.move(200, 400);
    await expect(async () => {
      await page.mouse.wheel(0, by);
      expect(await opening.count()).toBe(count);
    }).toPass({ intervals: [50] });
  };
  // Down until the card has left the document, then up until it is back. Its field is a new
  // element by then, so the words must have been kept outside of it.
  await scrollUntil(2000, 0);
  await scrollUntil(-2000, 1);
  await expect(opening.getByRole("textbox")).toHaveValue("At nine sharp");
  // The submit button is looked up from the card around the group, since other cards have one too.
  await answer(page.locator("[id*=approval]", { has: opening }).getByText("Submit"));
  await expect(page.getByText("Cakes、Seeds；At nine sharp")).toBeAttached();
  // Answering this question leaves other requests open, among them the late one.
  expect(session.state).toBe("waiting");
});

test("a card’s field stays in sight when the keyboard comes, and long words stay in their card", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_fair");
  const field = page.getByRole("group", { name: "Which day should" }).getByRole("textbox");
  await answer(field);
  // Makes the window as low as an open keyboard would leave it, while the field has the focus.
  await page.setViewportSize({ width: 412, height: 500 });
  await expect(field).toBeInViewport({ ratio: 1 });
  await field.blur();

  // 96 characters without a space, so the text can't be wrapped between words.
  const path = "reports/".repeat(12);
  const ask = (request: object) =>
    service.sessions.append(sessionOf(service, "ses_fair"), "approval", { ...request });
  ask({ approval_id: "where", kind: "question", question: "Where?", options: [path] });
  ask({ approval_id: "mail", action: { kind: "gmail_send", subject: path } });
  await expect(text(page, path)).toHaveCount(2);
  for (const words of await text(page, path).all()) {
    expect((await words.boundingBox())?.width).toBeLessThan(412);
  }
});

test("a message that is taken out of the queue leaves it while only the socket is down", async ({
  page,
  service,
}) => {
  // The session is waiting for an approval, so the service queues this message instead of starting
  // on it.
  service.agent.send(sessionOf(service, "ses_newsletter"), { clientMsgId: "m1", text: "Later" });
  await openChatAt(page, "ses_newsletter");
  await expect(async () => {
    // Code 1012 announces a restart, and the reason asks the client to stay away for a minute.
    // Calls still get through meanwhile. The closing is repeated, since the page may not have had
    // its socket yet.
    service.hub.closeAll(1012, JSON.stringify({ retry_after_ms: 60_000 }));
    await expect(text(page, LOST)).toBeVisible({ timeout: 500 });
  }).toPass();
  await button(page, "Queued message").click();
  await page.getByRole("menuitem", { name: "Edit" }).click();
  await expect(message(page)).toHaveValue("Later");
  await expect(button(page, "Queued message")).toHaveCount(0);
});

test("a queue is worked through while the connection comes and goes", async ({
  page,
  service,
  outage,
}) => {
  test.slow();
  const session = sessionOf(service, "ses_newsletter");
  // Leaves out the start of the log, so that the result holds just what this test sends, in the
  // order in which the agent took it up.
  const said = () =>
    session.log.after(1).flatMap(({ payload }) => (payload.role === "user" ? [payload.text] : []));
  const ALL = ["First, ask me.", "Second, make the posters.", "Third, thank you."];
  const [first = "", second = "", third = ""] = ALL;
  const queued = button(page, "Queued message");
  const lost = page.getByRole("group", { name: LOST });
  const expectEachOnce = async (...messages: string[]) => {
    for (const words of messages) await expect(text(page, words)).toHaveCount(1);
  };
  // Cards far out of view leave the document. A high window keeps the whole exchange in it, so
  // that counting texts gives the right number.
  await page.setViewportSize({ width: 412, height: 1400 });
  await openChatAt(page, "ses_newsletter");
  await expect(button(page, "Approve")).toBeVisible();
  await write(page, first, "Queue");
  await expect(queued).toHaveCount(1);

  // The service gets the second, but none of its replies comes back.
  service.trouble.call({
    operation: "session.SendMessage",
    cut: true,
    afterEffect: true,
    times: 9,
  });
  await write(page, second, "Queue");
  // The second is queued at the service, though the page got no reply for it. It must show once,
  // not as a queued message and an unsent one.
  await expect(queued).toHaveCount(2);
  await expectEachOnce(first, second);

  // The third gets nowhere. Meanwhile another device lets the agent go on to the first.
  outage.begin();
  await expect(lost).toBeVisible();
  await write(page, third, "Queue");
  // Only the third is marked as unsent and can be deleted.
  await expect(button(page, "Delete")).toHaveCount(1);
  service.trouble.clear();
  const asked = session.log.after(0).find(({ type }) => type === "approval");
  // Given to the agent directly, as another device would, because the page is cut off.
  service.agent.answer("usr_mara", String(asked?.payload.approval_id), { decision: "allow" });
  await expect.poll(said).toEqual([first]);
  await expectEachOnce(...ALL);

  outage.end();
  await expect(lost).toHaveCount(0, AFTER_OUTAGE);
  // The first message has led to a question, so it has left the queue and only the second is still
  // in it. The third joins once the user presses Retry.
  await expect(button(page, "Sunday")).toBeVisible();
  await expect(queued).toHaveCount(1);
  await button(page, "Retry").click();
  await expect(queued).toHaveCount(2);
  await expectEachOnce(...ALL);

  // A restart that asks for a long pause, which the user cuts short.
  service.hub.closeAll(1012, JSON.stringify({ retry_after_ms: 60_000 }));
  await expect(lost).toBeVisible();
  // The answer is an ordinary call and arrives without the socket. The agent goes on to the second
  // message while the page still shows the connection as lost.
  await answer(button(page, "Sunday"));
  await answer(button(page, "Submit"));
  await expect.poll(said).toEqual([first, second]);
  await lost.getByText("Retry").click();
  await expect(lost).toHaveCount(0);
  await expect(queued).toHaveCount(1);
  await answer(button(page, "Approve"));
  await expect(page.getByText("the stand-in agent")).toBeVisible();
  await expect(queued).toHaveCount(0);
  await expectEachOnce(...ALL);
  // The lasting proof: each message reached the agent once and in order, despite lost replies, an
  // outage and a restart.
  expect(said()).toEqual(ALL);
});

test("a used-up quota and a paused queue are told", async ({ page, service, served, request }) => {
  // Goes through the service's own door over HTTP rather than its object.
  const trouble = (data: object) => request.post(`${served.door.url}/local/trouble`, { data });
  await trouble({ quota: { state: "limited" } });
  service.agent.send(sessionOf(service, "ses_newsletter"), { clientMsgId: "m1", text: "Later" });
  // Paused after the message was queued and before the chat opens, so the page finds both notices
  // when it loads.
  await trouble({ pauseQueues: true });
  await openChatAt(page, "ses_newsletter");
  await expect(text(page, "Queue paused")).toBeVisible();
  await expect(text(page, "Plus model quota is used up")).toBeVisible();
  await button(page, "Switch source").click();
  await expect(page.getByRole("heading", { name: "Source" })).toBeVisible();
  // Back leads to the sheet's first page, and from there to the chat.
  await page.goBack();
  await expect(page.getByRole("heading", { name: "Select model" })).toBeVisible();
  await page.goBack();
  await button(page, "Dismiss").click();
  await expect(text(page, "Plus model quota is used up")).toHaveCount(0);
});

test("a message that is held for a plan can move to the user’s own device", async ({
  page,
  service,
}) => {
  // Without a plan the message stays held, and the chat offers the user's own device instead.
  service.plan.of("usr_mara").state = "none";
  const held = { clientMsgId: "m1", text: "Count the benches again." };
  holdMessage(service, sessionOf(service, "ses_cat"), held);
  await openChatAt(page, "ses_cat");
  await button(page, "Run on my device").click();
  const sheet = page.getByRole("dialog");
  // The held words have to come along into the sheet, so the user needn't type them again.
  await expect(sheet.getByRole("textbox")).toHaveValue(held.text);
  await expect(sheet.getByText("Mara’s desk")).toBeVisible();
});
