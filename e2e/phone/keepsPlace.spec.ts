import type { LocalService } from "@local-service/localService";
import { expect, test } from "./journey";
import { type Frame, WINDOW } from "./layout";
import type { Phone } from "./phone";
import { isUpsideDown } from "./screen";
import type { ViewNode } from "./viewTree";

/** A chat whose agent works, and what its user does and sees there. */
function chatAtWork(phone: Phone, { sessions }: LocalService, id = "ses_seeds") {
  const session = sessions.get("usr_mara", id);
  const add = (type: string, payload: object) => sessions.append(session, type, { ...payload });
  const ask = (detail: string) =>
    add("approval", { approval_id: detail, kind: "permission", detail });
  let told = 0;
  /** The agent tells of each step in a line and a command. */
  const tell = (steps: number) => {
    for (const last = told + steps; told < last; ) {
      told += 1;
      add("message", { role: "assistant", message_id: `m${told}`, text: `Step ${told}.` });
      const tool = { tool_call_id: `t${told}`, tool: "Bash", input: { command: `make ${told}` } };
      add("tool", { ...tool, phase: "finished" });
    }
  };
  const work = async (steps: number) => {
    tell(steps);
    // The newest rows are always mounted.
    await phone.see(`Step ${told}.`);
    await phone.atRest();
  };
  const open = async () => {
    await phone.signIn();
    phone.open(`chat/${id}`);
    await phone.see("Message");
    await phone.atRest();
  };
  add("message", { role: "user", text: "Make all." });
  sessions.change(session, { state: "running" });
  add("status", { status: "turn_started" });

  const list = () => {
    const found = phone.shown().find((node) => /ScrollView$/.test(node.type) && isUpsideDown(node));
    if (!found) throw new Error("No chat is open");
    return found;
  };
  /** Draws the chat down by so much, towards its beginning. */
  const scrollBack = async (by: number) => {
    const { screen } = phone.app;
    screen.tree.fireByUser(list(), "topScrollBeginDrag");
    screen.scroll(list(), screen.offsetOf(list()) + by);
    screen.tree.fireByUser(list(), "topScrollEndDrag");
    await phone.atRest();
  };
  /** Where the user sees a text, if it is mounted. */
  const placeOf = (text: string) => {
    const view = phone.find(text);
    return view && Math.round(phone.app.screen.frameOf(view).y);
  };
  /** Draws it until a text stands so far below the upper edge of the list. */
  const bring = async (text: string, below: number) => {
    const [first] = edgesOf(phone.app.screen.frameOf(list()));
    await scrollBack(first + below - (placeOf(text) ?? Number.NaN));
  };
  const expectInSight = (view: ViewNode) => {
    const [top, bottom] = edgesOf(phone.app.screen.frameOf(view));
    const [first, last] = edgesOf(phone.app.screen.frameOf(list()));
    expect(top).toBeGreaterThanOrEqual(first);
    expect(bottom).toBeLessThanOrEqual(last);
  };
  const expectToStay = async (text: string, steps: readonly number[] = [1, 2]) => {
    await phone.see(text);
    await phone.atRest();
    const before = placeOf(text) ?? Number.NaN;
    expect(before).toBeGreaterThan(0);
    expect(before).toBeLessThan(phone.device.window.height);
    for (const more of steps) {
      await work(more);
      expect(placeOf(text)).toBe(before);
    }
  };
  return {
    add,
    ask,
    tell,
    work,
    open,
    list,
    scrollBack,
    bring,
    placeOf,
    expectInSight,
    expectToStay,
  };
}

const edgesOf = ({ y, height }: Frame) => [y, y + height] as const;

test("a request stays under the finger while the agent works on", async ({ phone, service }) => {
  const { ask, open, expectToStay } = chatAtWork(phone, service);
  await open();
  ask("rm -rf photos");
  // The last of them are higher than the window.
  await expectToStay("Deny", [1, 1, 1, 1, 15]);
});

test("a request shows above the user’s messages that wait, and stays there", async ({
  phone,
  service,
}) => {
  const { ask, tell, open, expectInSight, expectToStay } = chatAtWork(phone, service);
  const { queue } = service.sessions.get("usr_mara", "ses_seeds");
  for (let at = 0; at < 8; at++)
    queue.push({ clientMsgId: `${at}`, text: `And then ${at}?`, state: "queued" });
  tell(8);
  await open();
  await phone.see("And then 7?");
  await phone.atRest();
  ask("rm -rf photos");
  await phone.see("Deny");
  await phone.atRest();
  expectInSight(await phone.see("Deny"));
  await expectToStay("Deny");
});

test("a chat opens at a request that waits far above the newest steps, and stays there", async ({
  phone,
  service,
}) => {
  const { ask, tell, open, placeOf, expectInSight, expectToStay } = chatAtWork(phone, service);
  ask("rm -rf photos");
  tell(400);
  const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
  const hurry = setInterval(() => tell(1), 300);
  const opened = open();
  await phone.see("Deny");
  // On the way there the list learns how high its rows are.
  await expect(async () => {
    const place = placeOf("Deny");
    for (let step = 0; step < 4; step++) {
      await pause(300);
      expect(placeOf("Deny")).toBe(place);
    }
  }).toPass({ timeout: 30_000 });
  clearInterval(hurry);
  await opened;
  expectInSight(await phone.see("Deny"));
  await expectToStay("Deny");
});

test("a press counts though the chat scrolls by itself meanwhile, and a drag is no press", async ({
  phone,
  service,
  system,
}) => {
  const { open, scrollBack, work } = chatAtWork(phone, service);
  const { device } = phone;
  await open();
  await scrollBack(400);
  const copy = await phone.see("Copy");
  // Android itself takes the press away.
  if (system === "ios") await phone.pressDuring(copy, () => scrollBack(8));
  expect(device.clipboard).toBe("");
  await phone.pressDuring(copy, () => work(1));
  await phone.until(() => device.clipboard, "the copy");
});

test("the agent’s steps don’t take the chat from under a finger that has just begun to draw it", async ({
  phone,
  service,
}) => {
  const { open, work, list } = chatAtWork(phone, service);
  const { screen } = phone.app;
  await open();
  await work(1);
  screen.tree.fireByUser(list(), "topScrollBeginDrag");
  screen.scroll(list(), 40);
  // An iPhone says so as soon as the app has scrolled the list, which it did for the last step.
  screen.tree.fire(list(), "topMomentumScrollEnd");
  await work(1);
  expect(screen.offsetOf(list())).toBe(40);
});

test("in a new chat one sees the message that one edits, and the agent’s steps after a request and an opened thought", async ({
  phone,
  service,
}) => {
  const session = { session_id: "ses_new", harness: "claude_code", state: "idle" };
  service.sessions.add("usr_mara", session);
  const { add, ask, work, open, expectInSight } = chatAtWork(phone, service, "ses_new");
  await open();
  ask("ls");
  await phone.see("Deny");
  await work(1);
  add("status", { status: "approval_resolved", approval_id: "ls", decision: "deny" });
  await phone.until(() => !phone.find("Deny"), "an answered request");
  await work(3);

  await phone.tap("Make all.");
  await phone.tap("Edit");
  const field = await phone.see("Edit message");
  await phone.atRest();
  expectInSight(field);
  await phone.tap("Cancel");
  await phone.until(() => !phone.find("Edit message"), "the message as it was");

  add("thinking", { message_id: "thought", text: "A thought. ".repeat(25), duration_ms: 4000 });
  await phone.tap("Thought for 4 sec");
  await phone.see(/^A thought/);
  for (let step = 5; step <= 20; step++) {
    await work(1);
    expectInSight(await phone.see(`Step ${step}.`));
  }
});

test("in a new chat a request stays in its place when the keyboard opens, and in sight above four written lines", async ({
  phone,
  service,
}) => {
  service.sessions.add("usr_mara", { session_id: "ses_new", state: "idle" });
  const { ask, open, placeOf, expectInSight } = chatAtWork(phone, service, "ses_new");
  await open();
  ask("ls");
  const message = await phone.see("Message");
  await phone.see("Deny");
  await phone.atRest();
  const before = placeOf("Deny");
  phone.app.screen.keyboard.focus(message);
  await phone.atRest();
  expect(placeOf("Deny")).toBe(before);
  await phone.type(message, "And then\ncount\nall\nof them");
  await phone.atRest();
  expectInSight(await phone.see("Deny"));
  phone.app.screen.keyboard.blur(message);
  await phone.atRest();
  expect(placeOf("Deny")).toBe(before);
});

test("whoever scrolls back again finds what they saw last, however much has come since", async ({
  phone,
  service,
}) => {
  const { tell, work, open, scrollBack, placeOf } = chatAtWork(phone, service);
  tell(30);
  await open();
  await scrollBack(300);
  await work(1);
  await scrollBack(-400);
  await work(4);
  const before = placeOf("Step 33.") ?? Number.NaN;
  await scrollBack(300);
  expect(placeOf("Step 33.")).toBe(before + 300);
});

for (const steps of [50, 1500]) {
  test(`whoever reads, edits or answers above ${steps} steps stays there while the agent works`, async ({
    phone,
    service,
  }) => {
    const { ask, tell, open, scrollBack, placeOf, expectToStay } = chatAtWork(phone, service);
    ask("ls");
    tell(steps);
    await open();
    // Older messages stand above this one.
    await scrollBack(Number.POSITIVE_INFINITY);
    while (placeOf("Make all.") === undefined) await scrollBack(-3000);
    await scrollBack(300 - (placeOf("Make all.") ?? 0));
    await expectToStay("Make all.");
    await expectToStay("Deny");
    await phone.tap("Make all.");
    await phone.tap("Edit");
    await phone.write("Edit message", "Make all, but slowly");
    await expectToStay("Edit message");
    expect(phone.app.screen.keyboard.isOpen).toBe(true);
  });
}

test("whoever reads stays there when a lot comes at once, while messages of theirs wait", async ({
  phone,
  service,
}) => {
  const { tell, open, scrollBack, expectToStay } = chatAtWork(phone, service);
  const { queue } = service.sessions.get("usr_mara", "ses_seeds");
  for (const text of ["And then?", "And after that?"])
    queue.push({ clientMsgId: text, text, state: "queued" });
  tell(80);
  await open();
  await phone.see("And then?");
  await scrollBack(3000);
  // The app asks for all of them when it hears of the last.
  service.trouble.event({ action: "omit", times: 299 });
  await expectToStay("Step 35.", [150]);
});

for (const window of [WINDOW, { width: 360, height: 740 }]) {
  test(`a card’s last field stays in sight while one writes, on ${window.height} points`, async ({
    phone,
    service,
  }) => {
    phone.device.window = window;
    phone.start();
    const { add, open, expectInSight } = chatAtWork(phone, service);
    await open();
    const questions = ["Where", "When", "By whom"].map((word) => ({
      question_id: word,
      question: `${word} shall it be made, and why not somewhere else or later?`,
      options: [{ label: "Here" }, { label: "Somewhere else" }],
      allow_other: true,
    }));
    add("approval", { approval_id: "a1", kind: "question", questions });
    const field = await phone.see("Type your answer");
    await phone.atRest();
    for (const text of ["M", "Ma", "Mara"]) {
      await phone.type(field, text);
      await phone.atRest();
      expectInSight(field);
    }
  });
}

for (const letters of [1, 3]) {
  test(`the map of the chat covers no button of a request, in letters of ${letters} times the size`, async ({
    phone,
    service,
  }) => {
    phone.device.window = { width: 360, height: 740 };
    phone.device.fontScale = letters;
    phone.start();
    const { ask, work, open, scrollBack } = chatAtWork(phone, service);
    await open();
    ask("rm -rf photos");
    await phone.see("Deny");
    await work(25);
    const { screen } = phone.app;
    const seen = new Set<boolean>();
    for (let step = 0; step < 30; step++) {
      await scrollBack(-30);
      const map = await phone.see("Conversation map");
      const [first, last] = edgesOf(screen.frameOf(map));
      seen.add(phone.takesTouches(map));
      if (!phone.takesTouches(map)) continue;
      for (const name of ["Deny", "Approve", "Auto-approve for this session"]) {
        const [top, bottom] = edgesOf(screen.frameOf(await phone.see(name)));
        expect(bottom < first || top > last, `${name} at ${top}, the map at ${first}`).toBe(true);
      }
    }
    expect(seen.size).toBe(2);
  });
}

test("what a press opens stays in sight", async ({ phone, service }) => {
  const { add, tell, open, bring, expectInSight } = chatAtWork(phone, service);
  add("thinking", { message_id: "long", text: "A thought. ".repeat(300), duration_ms: 4000 });
  tell(8);
  await open();
  const thought = "Thought for 4 sec";
  await bring(thought, 250);
  await phone.tap(thought);
  await phone.see(/^A thought/);
  await phone.atRest();
  expectInSight(await phone.see(thought));

  phone.app.screen.keyboard.focus(await phone.see("Message"));
  await phone.atRest();
  await bring("Make all.", 20);
  await phone.tap("Make all.");
  await phone.tap("Edit");
  const field = await phone.see("Edit message");
  await phone.atRest();
  expectInSight(field);
});

test("a long text is shown whole from its beginning, and folds above the button that was pressed", async ({
  phone,
  service,
}) => {
  const { add, ask, tell, open, scrollBack, bring, placeOf } = chatAtWork(phone, service);
  const lines = (text: string) => Array.from({ length: 70 }, (_, at) => `${text} ${at}`).join("\n");
  add("message", { role: "user", text: lines("Make part") });
  tell(40);
  await open();
  const press = async (button: string) => {
    while (placeOf(button) === undefined) await scrollBack(400);
    await bring(button, 300);
    const before = placeOf(button);
    await phone.tap(button);
    await phone.atRest();
    return before;
  };
  await press("Show more");
  const before = await press("Show less");
  expect(placeOf("Show more")).toBe(before);

  await scrollBack(Number.NEGATIVE_INFINITY);
  ask(lines("make part"));
  await phone.see("Deny");
  await phone.atRest();
  await phone.tap("Show more");
  await phone.atRest();
  expect(phone.app.screen.frameOf(await phone.see(/make part 0/)).y).toBeGreaterThan(100);
});

test("an edited message stays in sight, and a request that came meanwhile shows once the edit is given up", async ({
  phone,
  service,
}) => {
  const { ask, tell, work, open, expectInSight } = chatAtWork(phone, service);
  tell(1);
  await open();
  await phone.tap("Make all.");
  await phone.tap("Edit");
  const field = await phone.see("Edit message");
  await work(3);
  ask("rm -rf photos");
  await work(9);
  expectInSight(field);
  await phone.tap("Cancel");
  await phone.until(() => !phone.find("Edit message"), "the message as it was");
  await phone.atRest();
  expectInSight(await phone.see("Deny"));
});

test("once an answer was typed, the next request shows", async ({ phone, service }) => {
  const { add, ask, work, open, expectInSight } = chatAtWork(phone, service);
  await open();
  const questions = [{ question_id: "where", question: "Where shall it be made?" }];
  add("approval", { approval_id: "first", kind: "question", questions });
  const field = await phone.see("Type your answer");
  ask("rm -rf photos");
  await work(9);
  await phone.type(field, "Here");
  // The service tells of it before the field has lost the focus.
  add("status", { status: "approval_resolved", approval_id: "first", decision: "allow" });
  await phone.until(() => !phone.find("Type your answer"), "an answered request");
  await phone.atRest();
  expectInSight(await phone.see("Deny"));
});

test("a press on code in a long answer doesn’t move the chat", async ({ phone, service }) => {
  const { add, open, scrollBack, placeOf } = chatAtWork(phone, service);
  await open();
  const text = `${"A line of the report.\n\n".repeat(40)}\`\`\`\nmake all\n\`\`\``;
  add("message", { role: "assistant", message_id: "long", text });
  await phone.see("make all");
  await phone.atRest();
  await scrollBack(100);
  const before = placeOf("make all");
  await phone.tap("make all");
  await phone.atRest();
  expect(placeOf("make all")).toBe(before);
});

test("what one reads stays there when one writes a message while the agent works", async ({
  phone,
  service,
}) => {
  const { tell, open, scrollBack, bring, placeOf } = chatAtWork(phone, service);
  tell(40);
  await open();
  while (placeOf("Step 25.") === undefined) await scrollBack(500);
  await bring("Step 25.", 350);
  const before = placeOf("Step 25.");
  const { keyboard } = phone.app.screen;
  const message = await phone.see("Message");
  const changes = [
    () => keyboard.focus(message),
    () => phone.type(message, "And then\ncount\nall\nof them"),
    () => phone.type(message, "And"),
    () => keyboard.blur(message),
  ];
  for (let turn = 0; turn < 5; turn++) {
    for (const change of changes) {
      for (let step = 0; step < 8; step++) {
        tell(1);
        if (step === turn) void change();
        await new Promise((resolve) => setTimeout(resolve, 12));
      }
      await new Promise((resolve) => setTimeout(resolve, 500));
      await phone.atRest();
    }
  }
  expect(placeOf("Step 25.")).toBe(before);
});
