import type { LayerRegistry } from "@/design/layers/layerRegistry";
import { expect, test } from "./journey";
import { KEYBOARD_TOP } from "./keyboard";
import { INSETS, WINDOW } from "./layout";
import { openScreen } from "./openScreen";
import type { Phone } from "./phone";
import { Reader } from "./reader";

const lowerEnd = async (phone: Phone, name: string) => {
  const { y, height } = phone.app.screen.placeOf(await phone.see(name));
  return y + height;
};

/** The uppermost list or page. */
const pageOf = (phone: Phone) => phone.shown().findLast(({ type }) => type === "RCTScrollView");

const endOfPage = (phone: Phone) => {
  const page = pageOf(phone);
  const { y = 0, height = 0 } = page ? phone.app.screen.placeOf(page) : {};
  return y + height;
};

test("what is written stays above the keyboard, and the first press beside it counts", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.write("Message", "One more thing");
  await expect.poll(() => lowerEnd(phone, "Send")).toBeLessThanOrEqual(KEYBOARD_TOP);
  await phone.tap("config/station.json");
  await phone.see("Session changes");
});

test("a chat that isn’t loaded yet has a spinner, but not over a message that failed", async ({
  phone,
  service,
}) => {
  await phone.signIn();
  service.trouble.call({ operation: "messaging.FetchMessages", hold: true });
  phone.open("chat/ses_tides");
  const spins = () =>
    phone.shown().some(({ type }) => /^(AndroidProgressBar|RCTActivityIndicatorView)$/.test(type));
  await phone.see("Changed 1 file");
  await phone.until(spins, "the spinner of the empty chat");
  phone.device.isOnline = false;
  await phone.write("Message", "One more thing");
  await phone.tap("Send");
  await phone.see("Retry");
  expect(spins()).toBe(false);
});

test("what is taken out of the queue can be written on at once, also after the keyboard was put away", async ({
  phone,
  service,
  system,
}) => {
  test.skip(system === "ios", "An iPhone’s keyboard takes the focus along.");
  service.agent.holdAfter("thinking");
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.write("Message", "Is it late?");
  await phone.tap("Send");
  await phone.see("Processing");
  await phone.write("Message", "And how late?");
  await phone.tap("Queue");
  const { keyboard } = phone.app.screen;
  keyboard.putAway();
  await phone.tap("Queued message");
  await phone.tap("Edit");
  await phone.until(() => phone.find("Message")?.props.text === "And how late?", "the message");
  await expect.poll(() => keyboard.isOpen).toBe(true);
});

test("a page that opens above a sheet leads back to it, and has its own messages", async ({
  phone,
  system,
}) => {
  const back = () => (system === "ios" ? phone.tap("Back") : phone.back());
  await phone.signIn();
  phone.open("search");
  await phone.see("Sessions, projects…");
  phone.open("chat/ses_tides");
  await phone.see("Message");
  if (system === "ios") phone.dragAway();
  await back();
  await phone.see("Sessions, projects…");
  phone.open("projects");
  await phone.see("tide-clock");
  const { layerRegistry } = phone.exportsOf<{ layerRegistry: LayerRegistry }>(
    "src/design/layers/layerRegistry.ts",
  );
  // An iPhone lays it over the whole app, the messages of its root included.
  const layer = system === "ios" ? expect.stringMatching(/^Projects/) : null;
  await expect.poll(layerRegistry.getTopLayer).toEqual(layer);
  await back();
  await phone.see("Sessions, projects…");
});

test("Back leads out of what is in front first, and then out of what is open beneath", async ({
  phone,
  system,
}) => {
  test.skip(system === "ios", "An iPhone has no such button.");
  await phone.signIn();
  await phone.tap("Ask or start a task…");
  await phone.write("What should we work on?", "The tide clock");
  await phone.tap("No project");
  await phone.atRest();
  expect([...phone.app.sheetLists.stuck()]).toEqual([]);
  await phone.tap("Import from GitHub");
  await phone.see("Cloned onto the cloud computer.");
  phone.open("chat/ses_tides");
  await phone.see("Message");
  phone.back();
  await phone.see("Cloned onto the cloud computer.");
  phone.back();
  await phone.see("Start empty");
  phone.back();
  await phone.until(() => !phone.find("Start empty"), "the end of the picker");
  phone.back();
  await phone.see("Recent");
});

test("the menu of a chat closes the keyboard, and goes by itself, also when something opens above it meanwhile", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("chat/ses_tides");
  for (const order of [
    ["Schedules", /· Settings$/],
    [/· Settings$/, "Schedules"],
  ]) {
    await phone.write("Message", "Not yet");
    await phone.tap("Menu");
    await expect.poll(() => phone.app.screen.keyboard.isOpen).toBe(false);
    const [first, second] = await Promise.all(order.map((name) => phone.see(name)));
    if (first) phone.press(first);
    if (second) phone.press(second);
    await phone.see("New schedule");
    phone.back();
    await phone.see("Appearance");
    phone.back();
    await phone.see("Message");
  }
});

test("a sheet shows its buttons above the keyboard, and a menu opens beside its own", async ({
  phone,
  system,
}) => {
  await phone.tap(/^Continue with/);
  await phone.tap("Ask or start a task…");
  // Android leaves the sheet as high as it may get and pushes it down, out of the window.
  const end = system === "ios" ? KEYBOARD_TOP : 0.6 * WINDOW.height;
  const above = async (name: string) => end - (await lowerEnd(phone, name));
  await expect.poll(() => above("Start")).toBeLessThan(100);
  await expect.poll(() => above("Start")).toBeGreaterThanOrEqual(0);
  await phone.tap("Attach");
  await expect.poll(async () => Math.abs(await above("Files"))).toBeLessThan(250);
});

test("a form ends above the keyboard, which makes way for a list", async ({ phone }) => {
  await phone.signIn();
  openScreen(phone, "ScheduleEdit", { scheduleId: "sch_tides" });
  await phone.write("Name", "High tide");
  const end = () => {
    const form = pageOf(phone);
    if (form) phone.app.screen.scroll(form, Number.POSITIVE_INFINITY);
    return lowerEnd(phone, "Delete schedule");
  };
  await expect.poll(end).toBeLessThan(KEYBOARD_TOP);
  expect(endOfPage(phone)).toBe(KEYBOARD_TOP);
  await phone.tap("tide-clock");
  await expect.poll(() => phone.app.screen.keyboard.isOpen).toBe(false);
});

test("what a search finds ends above the keyboard", async ({ phone, system }) => {
  test.skip(system === "ios", "An iPhone scrolls any list, and that closes the keyboard.");
  await phone.signIn();
  phone.open("search");
  await phone.see("Sessions, projects…");
  await expect.poll(() => endOfPage(phone)).toBe(KEYBOARD_TOP);
});

test("a sheet that is as high as its content leaves as much free below that on each phone", async ({
  phone,
  service,
  system,
}) => {
  const reader = new Reader(phone);
  const leaves = async (free: number, role: string, name: string | RegExp) => {
    const { screen } = phone.app;
    const { node } = await reader.hear(role, name);
    const below = () => {
      const last = screen.frameOf(node);
      const sheet = phone.shown().findLast(({ type }) => type === "RNSScreenContentWrapper");
      const { y, height } = screen.frameOf(sheet ?? node);
      // An iPhone makes the sheet higher than that.
      const added = system === "ios" ? INSETS.bottom : 0;
      return y + height + added - last.y - last.height;
    };
    await expect.poll(below, String(name)).toBeCloseTo(free, -1);
  };
  await phone.signIn();
  openScreen(phone, "AdminRisk", { mode: "enable" });
  await leaves(26, "button", "Turn on");
  phone.back();
  await phone.see("Menu");
  openScreen(phone, "LiveSheet");
  await leaves(16 + INSETS.bottom, "text", /^(Taking over gives|The agent keeps)/);
  phone.back();
  await phone.see("Menu");
  openScreen(phone, "Upload");
  await leaves(16 + INSETS.bottom, "button", "Choose from Photos");
  phone.device.documents = [
    { name: "frogs.txt", type: "text/plain", bytes: Buffer.from("many\n") },
  ];
  service.trouble.call({ operation: "storage.Part1", hold: true });
  await phone.tap("Choose files");
  await leaves(28, "button", "Cancel upload");
});

test("a page of the settings makes room for the keyboard, and so does what it has to tell", async ({
  phone,
  system,
}) => {
  await phone.signIn();
  phone.open("settings/account");
  await phone.write("Full name", "Mara");
  if (system === "ios") expect(pageOf(phone)?.props.automaticallyAdjustKeyboardInsets).toBe(true);
  else await expect.poll(() => endOfPage(phone)).toBe(KEYBOARD_TOP);
  await phone.write("Full name", " ");
  await phone.tap("Save");
  await expect.poll(() => lowerEnd(phone, "Name can’t be empty")).toBeLessThan(KEYBOARD_TOP);
});

test("who has gone on to another screen isn’t taken away from it by what ends late", async ({
  phone,
  service,
}) => {
  const { trouble } = service;
  const goOnAndWrite = async (text: string) => {
    await expect.poll(() => trouble.holding).toBe(1);
    phone.open("chat/ses_tides");
    await phone.see(/Nothing is broken/);
    await phone.write("Message", text);
    trouble.release();
  };
  const isStillThere = async (text: string) => {
    await phone.atRest();
    expect(phone.find("Message")?.props.text).toBe(text);
  };
  const known = service.sessions.ownedBy("usr_mara").length;
  const started = () => service.sessions.ownedBy("usr_mara").slice(known);

  await phone.signIn();
  phone.open("chat/ses_seeds");
  trouble.call({ operation: "session.Fork", hold: true });
  await phone.tap("Fork from here");
  await phone.answer("Fork");
  await goOnAndWrite("One");
  await expect.poll(() => started().length).toBe(1);
  await isStillThere("One");
  phone.back();

  await phone.tap("Ask or start a task…");
  await phone.write("What should we work on?", "Count the birds");
  trouble.call({ operation: "session.SendMessage", hold: true });
  await phone.tap("Start");
  await phone.acceptRisks();
  await goOnAndWrite("Two");
  await expect.poll(() => started().at(-1)?.record.title).toBe("Count the birds");
  await isStillThere("Two");
  phone.back();

  await phone.tap("Ask or start a task…");
  phone.open("new-project?step=github&returnTo=NewSession");
  trouble.call({ operation: "project.CreateProject", hold: true });
  await phone.tap("bird-count");
  await goOnAndWrite("Three");
  await isStillThere("Three");
  phone.back();
  await phone.see("bird-count");
});

test.describe("while an agent takes its time", () => {
  test.use({ pace: 100 });

  test("what moves on a screen rests beneath a page, and goes on when that is closed", async ({
    phone,
  }) => {
    const { loops } = phone.device;
    await phone.signIn();
    phone.open("chat/ses_benches");
    await phone.see("Message");
    await expect.poll(() => loops.size).toBeGreaterThan(0);
    const moving = loops.size;
    phone.open("projects");
    await phone.see("tide-clock");
    await expect.poll(() => loops.size).toBe(0);
    phone.back();
    await expect.poll(() => loops.size).toBe(moving);
  });
});
