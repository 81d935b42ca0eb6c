import type { Step, TurnScript } from "@local-service/agent/turnScript";
import type { Locator, Page } from "@playwright/test";
import { answer, button, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

const ask = (detail: string, allowed?: TurnScript): Step => ({
  do: "ask",
  approval: { kind: "permission", tool: "Bash", detail },
  allowed,
});

/** What the page has sent as answers so far. */
function answersOf(page: Page): string[] {
  const answers: string[] = [];
  page.on("request", (request) => {
    if (!/\/v1\/approvals\/\w+:answer$/.test(request.url())) return;
    const { decision, scope = "once" } = request.postDataJSON();
    answers.push(`${decision} ${scope}`);
  });
  return answers;
}

test("“Deny” never grants anything while rows appear below the card", async ({ page, service }) => {
  test.slow();
  const TRIES = 12;
  const session = service.sessions.get("usr_mara", "ses_tides");
  session.scriptFor = () => Array.from({ length: TRIES }, (_, at) => ask(`rm -rf ~/photos/${at}`));
  const answers = answersOf(page);
  await openChatAt(page, "ses_tides");
  await write(page, "Tidy up.");
  let steps = 0;
  const work = () =>
    service.sessions.append(session, "tool", {
      tool_call_id: `step${++steps}`,
      tool: "Bash",
      input: { command: `make part${steps}` },
      phase: "finished",
    });
  for (let at = 0; at < TRIES; at++) {
    const card = page.getByRole("group", { name: `photos/${at}` });
    const deny = card.getByRole("button", { name: "Deny" });
    const spot = await spotOf(deny);
    await page.mouse.move(...spot);
    work();
    await page.waitForTimeout(at * 12);
    await page.mouse.click(...spot);
    // Whoever missed the card presses again.
    await expect(async () => {
      if ((await card.count()) > 0) await page.mouse.click(...(await spotOf(deny)));
      expect(answers).toHaveLength(at + 1);
    }).toPass();
    expect(answers.at(-1)).toBe("deny once");
  }
});

test("a press answers the request that it was meant for though another comes just then, and that one shows next", async ({
  page,
  service,
}) => {
  test.slow();
  const TRIES = 8;
  const session = service.sessions.get("usr_mara", "ses_tides");
  // The end of the turn would take all open requests away.
  session.scriptFor = () => Array.from({ length: TRIES + 1 }, (_, at) => ask(`make part${at}`));
  const add = (type: string, payload: object) =>
    service.sessions.append(session, type, { ...payload });
  await openChatAt(page, "ses_tides");
  await write(page, "Make all.");
  for (let at = 0; at < TRIES; at++) {
    const card = page.getByRole("group", { name: `part${at}` });
    const spot = await spotOf(card.getByRole("button", { name: "Approve", exact: true }));
    await page.mouse.move(...spot);
    const other = { approval_id: `other${at}` };
    add("approval", { ...other, kind: "permission", detail: `ls folder${at}` });
    await page.waitForTimeout(at * 40);
    await page.mouse.click(...spot);
    await expect(card).toHaveCount(0);
    await expect(page.getByRole("group", { name: `folder${at}` })).toBeInViewport({ ratio: 1 });
    add("status", { ...other, status: "approval_resolved", decision: "deny" });
  }
});

test("neither a second Enter nor Space answers another card", async ({ page, service }) => {
  const asks = ["rm -rf ~/photos", "ls -la"].map((detail) => ({
    approval: { kind: "permission", tool: "Bash", detail },
  }));
  service.sessions.get("usr_mara", "ses_tides").scriptFor = () => [{ do: "askAll", asks }];
  const answers = answersOf(page);
  await openChatAt(page, "ses_tides");
  await write(page, "Tidy up.");
  // It stands below the cards, and asks for the same when its turn comes.
  await write(page, "Once more.", "Queue");
  for (const key of ["Enter", "Space"]) {
    const card = page.getByRole("group", { name: "ls -la" });
    await card.getByRole("button", { name: "Approve", exact: true }).focus();
    await page.keyboard.press("Enter");
    await expect(card).toHaveCount(0);
    // The head of the run has the focus now, which unfolds steps at most.
    await expect(page.locator(":focus")).toHaveAttribute("aria-expanded");
    await page.keyboard.press(key);
    await expect(button(page, "Approve")).toHaveCount(1);
    await answer(button(page, "Deny"));
    await expect.poll(() => answers).toEqual(["allow once", "deny once"]);
    answers.length = 0;
  }
});

/** The middle of a button, once that takes presses. Playwright's own wait would scroll the card about. */
async function spotOf(control: Locator): Promise<[x: number, y: number]> {
  await expect(control).toHaveCSS("pointer-events", "auto", { timeout: 5000 });
  const { x, y, width, height } = (await control.boundingBox()) ?? NOWHERE;
  return [x + width / 2, y + height / 2];
}

const NOWHERE = { x: 0, y: 0, width: 0, height: 0 };
