import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { atRest } from "./atRest";
import { button, message } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";
import { stretch } from "./putOff";

const SEEDS = "ses_seeds";

/** An agent that tells of so many steps, each a long text of some sentences and a command. */
function worker(page: Page, { sessions }: LocalService, sessionId = SEEDS) {
  const session = sessions.get("usr_mara", sessionId);
  const add = (type: string, payload: object) => sessions.append(session, type, { ...payload });
  let told = 0;
  const work = async (steps: number, sentences = 9) => {
    for (let step = 0; step < steps; step++) {
      told += 1;
      const text = `Step ${told}.\n\n${"It finds a word in a file. ".repeat(sentences)}`;
      add("message", { role: "assistant", message_id: `m${told}`, text });
      const tool = { tool_call_id: `t${told}`, tool: "Bash", input: { command: "make" } };
      add("tool", { ...tool, phase: "finished" });
    }
    await expect(page.getByText(`Step ${told}.`)).toBeAttached();
    await atRest(page, [60, 150]);
  };
  const ask = (id: string) => add("approval", { approval_id: id, kind: "permission", detail: id });
  const answer = (id: string) =>
    add("status", { status: "approval_resolved", approval_id: id, decision: "deny" });
  const begin = (text: string) => {
    add("message", { role: "user", text });
    sessions.change(session, { state: "running" });
    add("status", { status: "turn_started" });
  };
  return { begin, work, ask, answer };
}

const selected = (page: Page) =>
  page.evaluate(() => getSelection()?.getRangeAt(0).getBoundingClientRect().top);
const focused = (page: Page) =>
  page.evaluate(() => document.activeElement?.getBoundingClientRect().top);

test("whoever reads back by the Tab key or the browser’s search stays there while the agent works", async ({
  page,
  service,
}) => {
  await openChatAt(page, SEEDS);
  const { work } = worker(page, service);
  await work(3);
  await message(page).focus();
  for (let stop = 0; stop < 25; stop++) await page.keyboard.press("Shift+Tab");
  await atRest(page, [60, 150]);
  const top = await focused(page);
  await work(2);
  expect(await focused(page)).toBeCloseTo(top ?? Number.NaN, 0);
  expect(top).toBeGreaterThan(0);
  // Many at once: the list removes rows that are far away, but not those that somebody reads.
  await work(40);
  expect(await focused(page)).toBeCloseTo(top ?? Number.NaN, 0);

  // The browser's own search also scrolls to what it finds, which `find` doesn't.
  await page.evaluate(() => {
    (window as unknown as { find(...search: unknown[]): void }).find("Step 1.", false, true, true);
    getSelection()?.focusNode?.parentElement?.scrollIntoView({ block: "center" });
  });
  await atRest(page, [60, 150]);
  const found = await selected(page);
  await work(2);
  expect(found).toBeGreaterThan(0);
  expect(found).toBeLessThan(page.viewportSize()?.height ?? 0);
  expect(await selected(page)).toBeCloseTo(found ?? Number.NaN, 0);
});

test("a request stays under the pointer while the agent works on, and the list follows its end again", async ({
  page,
  service,
}) => {
  await openChatAt(page, SEEDS);
  const { work, ask, answer } = worker(page, service);
  const last = (step: number) => page.getByText(`Step ${step}.`);
  await work(3);
  ask("rm -rf photos");
  const approve = button(page, "Approve");
  await expect(approve).toBeInViewport({ ratio: 1 });
  await atRest(page, [60, 150]);
  const place = await approve.boundingBox();
  await work(3, 30);
  expect(await approve.boundingBox()).toEqual(place);
  await expect(last(6)).not.toBeInViewport();
  // It would lie over the buttons.
  await expect(button(page, "Conversation map")).toHaveCSS("pointer-events", "none");

  // Others wait until that one is answered. Then the next one shows, with all its buttons.
  for (const detail of ["ls", "pwd"]) {
    ask(detail);
    await work(1);
  }
  expect(await approve.last().boundingBox()).toEqual(place);
  answer("rm -rf photos");
  await expect(page.getByRole("group", { name: "ls" })).toBeInViewport({ ratio: 1 });
  await atRest(page, [60, 150]);

  // Whoever has gone back to read is taken nowhere when one is answered elsewhere.
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -1500);
  await atRest(page, [60, 150]);
  const before = await approve.last().boundingBox();
  answer("pwd");
  await expect(approve).toHaveCount(1);
  await work(1);
  expect(await approve.boundingBox()).toEqual(before);

  await page.mouse.wheel(0, 5000);
  await atRest(page, [60, 150]);
  await work(1);
  await expect(last(10)).toBeInViewport();
});

test("the next request shows though only the upper part of the answered one was in sight", async ({
  page,
  service,
}) => {
  await openChatAt(page, SEEDS);
  const { begin, work, ask, answer } = worker(page, service);
  begin("Make all.");
  await work(4);
  for (const detail of ["ls", "pwd"]) {
    ask(detail);
    await work(4);
  }
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -150);
  await atRest(page, [60, 300]);
  answer("ls");
  await expect(page.getByRole("group", { name: "pwd" })).toBeInViewport({ ratio: 1 });
});

test("a request that comes while another page covers the chat is in sight at the return", async ({
  page,
  service,
}) => {
  const { queue } = service.sessions.get("usr_mara", SEEDS);
  for (let at = 0; at < 12; at++)
    queue.push({ clientMsgId: `${at}`, text: `And then ${at}?`, state: "queued" });
  await openChatAt(page, SEEDS);
  const { work, ask } = worker(page, service);
  await work(3);
  await button(page, "Put the seed library online").click();
  await page.getByRole("menuitem", { name: "Usage" }).click();
  await expect(page.getByText("Step 3.")).toBeHidden();
  ask("rm -rf photos");
  await work(1);
  await page.goBack();
  await expect(button(page, "Approve")).toBeInViewport({ ratio: 1 });
});

test("whoever jumps far back before the list has rows there stays there while the agent works", async ({
  page,
  service,
}) => {
  // The list draws its rows as late as on a slow machine.
  await stretch(page.context(), [50], 300);
  await openChatAt(page, SEEDS);
  await expect(button(page, "Fork from here").first()).toBeInViewport();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -2500);
  await atRest(page, [60, 300]);
  const row = await page.evaluate(
    () => document.elementFromPoint(60, 300)?.closest("[id*=':']")?.id,
  );
  const place = async () => (await page.locator(`[id="${row}"]`).boundingBox())?.y;
  const before = await place();
  await worker(page, service).work(4);
  expect(Math.abs(((await place()) ?? Number.NaN) - (before ?? 0))).toBeLessThan(2);
});

test("a long answer that is being read stays as it is while the agent goes on, and above the commands for “/”", async ({
  page,
  service,
}) => {
  await openChatAt(page, SEEDS);
  const { begin, work } = worker(page, service);
  const session = service.sessions.get("usr_mara", SEEDS);
  const text = Array.from({ length: 40 }, (_, at) => `Line ${at} of the report.`).join("\n\n");
  begin("Report.");
  service.sessions.append(session, "message", { role: "assistant", message_id: "long", text });
  await expect(page.getByText("Line 39 of")).toBeInViewport();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -700);
  await atRest(page, [60, 150]);
  const line = page.getByText("Line 15 of");
  const place = await line.boundingBox();
  await work(2);
  expect(await line.boundingBox()).toEqual(place);
  await message(page).fill("/");
  await expect(page.getByText("/review")).toBeVisible();
  await atRest(page, [60, 150]);
  const rise = (place?.y ?? 0) - ((await line.boundingBox())?.y ?? Number.NaN);
  expect(Math.abs(rise)).toBeLessThan(1);
});

for (const [step, at, mostRise, key] of [
  ["an earlier step that is opened", 3, 0, undefined],
  ["an earlier step that is opened by key", 3, 0, "Enter"],
  // It rises as far as it takes to show what was opened.
  ["the newest step that is opened", 0, 60, undefined],
] as const) {
  test(`${step} stays in its place while the agent goes on`, async ({ page, service }) => {
    await openChatAt(page, SEEDS);
    const { begin, work } = worker(page, service);
    begin("Make all.");
    await work(4);
    // In the page the newest row stands first.
    const pressed = button(page, "Ran make").nth(at);
    const place = await pressed.boundingBox();
    // What comes just after a press doesn't move the step, however long a busy machine takes for it.
    await page.evaluate(() => {
      const now = performance.now();
      performance.now = () => now;
    });
    await (key ? pressed.press(key) : pressed.click());
    await work(2);
    const opened = button(page, "Ran make").and(page.locator('[aria-expanded="true"]'));
    const rise = (place?.y ?? 0) - ((await opened.boundingBox())?.y ?? 0);
    expect(rise).toBeGreaterThanOrEqual(0);
    expect(rise).toBeLessThanOrEqual(mostRise);
  });
}

test("a run stays under the pointer when it is unfolded, and when it is folded again", async ({
  page,
}) => {
  await openChatAt(page, SEEDS);
  await expect(button(page, "Fork from here").first()).toBeInViewport();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -600);
  await atRest(page, [60, 150]);
  const head = button(page, "Worked for 39s");
  const place = await head.boundingBox();
  for (const isOpen of [true, false]) {
    await head.click();
    await expect(head).toHaveAttribute("aria-expanded", String(isOpen));
    await atRest(page, [60, 150]);
    expect(await head.boundingBox()).toEqual(place);
  }
});

test("a long command that is folded from its middle shows from its beginning", async ({
  page,
  service,
}) => {
  await openChatAt(page, SEEDS);
  const { work, ask } = worker(page, service);
  ask(Array.from({ length: 120 }, (_, at) => `make part${at}`).join("\n"));
  await work(4);
  await button(page, "Show more").click();
  await atRest(page, [60, 300]);
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 900);
  await atRest(page, [60, 300]);
  const command = page.getByText("make part0");
  await expect(command).not.toBeInViewport({ ratio: 0.5 });
  await page.mouse.click(200, 400);
  await expect(button(page, "Show more")).toBeInViewport();
});

test("an edit shows its field though the beginning of the message was out of sight", async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await openChatAt(page, SEEDS);
  const { begin, work } = worker(page, service);
  begin("Make all.\n".repeat(22));
  await work(1);
  await page.getByRole("button", { name: "Make all." }).click();
  await button(page, "Edit").click();
  const field = page.getByRole("textbox", { name: "Edit message" });
  await expect(field).toBeInViewport({ ratio: 1 });
});

test("the beginning of a chat stays in its place while what comes later becomes shorter", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_tides");
  const { work, ask, answer } = worker(page, service, "ses_tides");
  await work(3);
  ask("ls");
  await expect(button(page, "Deny")).toBeInViewport();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, -9000);
  await atRest(page, [60, 150]);
  const first = page.getByText("The tide clock in the harbour café");
  const place = await first.boundingBox();
  await expect(first).toBeInViewport();
  answer("ls");
  await expect(button(page, "Deny")).toHaveCount(0);
  await atRest(page, [60, 150]);
  expect(await first.boundingBox()).toEqual(place);
});
