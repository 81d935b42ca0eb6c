import type { LocalService } from "@local-service/localService";
import { expect, test } from "./journey";
import { illegible } from "./legible";
import type { Phone } from "./phone";

for (const [times, height] of [
  [2, 640],
  [3, 915],
] as const) {
  test(`on a narrow phone with letters of ${times} times the size the main screens can be read and used`, async ({
    phone,
    service,
  }) => {
    phone.device.window = { width: 360, height };
    phone.device.fontScale = times;
    phone.start();
    await phone.signIn();
    await phone.see("Recent");
    await phone.atRest();
    expect.soft(illegible(phone), "home").toEqual([]);

    await phone.tap("Menu");
    await phone.see("Recents");
    await phone.atRest();
    expect.soft(illegible(phone), "the menu").toEqual([]);
    phone.back();

    phone.open("new");
    await phone.see("What should we work on?");
    await phone.atRest();
    expect.soft(illegible(phone), "a new session").toEqual([]);
    phone.back();

    await phone.tap("Publish the March newsletter");
    await phone.see("Approve");
    await phone.atRest();
    expect.soft(illegible(phone), "an approval").toEqual([]);
    await phone.tap("Approve");
    await phone.see("Allowed once");
    await phone.atRest();
    expect.soft(illegible(phone), "what became of it").toEqual([]);
    service.trouble.call({ operation: "session.SendMessage", code: "ENTITLEMENT_REQUIRED" });
    await phone.write("Message", "Thanks!");
    await phone.tap(/^(Send|Queue)$/);
    await phone.see("Retry");
    await phone.atRest();
    expect.soft(illegible(phone), "a message that was refused").toEqual([]);

    phone.open("settings/usage");
    await phone.see("By day");
    await phone.atRest();
    expect.soft(illegible(phone), "the usage").toEqual([]);
  });
}

test("letters that an iPhone enlarges while the app runs get the room that they need", async ({
  phone,
  system,
}) => {
  test.skip(system === "android", "Android makes the app’s window anew.");
  await phone.signIn();
  await phone.see("Recent");
  await phone.atRest();
  phone.enlarge(2);
  await expect.poll(() => illegible(phone)).toEqual([]);
});

/** A chat that ends with this event, in letters of one and a half times the size. */
async function openLargeChat(
  phone: Phone,
  service: LocalService,
  type: string,
  payload: Record<string, unknown>,
) {
  phone.device.fontScale = 1.5;
  phone.start();
  const { log } = service.sessions.get("usr_mara", "ses_tides");
  log.append(type, payload, new Date().toISOString());
  await phone.signIn();
  phone.open("chat/ses_tides");
}

test("a table’s columns hold their words in large letters, too", async ({ phone, service }) => {
  const text = "| Day | Tide |\n| - | - |\n| Wednesday | 6:37 |";
  await openLargeChat(phone, service, "message", { role: "assistant", message_id: "m", text });
  const heightOf = async (word: string) => phone.app.screen.frameOf(await phone.see(word)).height;
  expect(await heightOf("Wednesday")).toBeCloseTo(await heightOf("Day"));
});

test("a connector’s tool with a long name leaves room for how its call has ended", async ({
  phone,
  service,
}) => {
  const call = { tool_call_id: "t", phase: "finished", exit_code: 3, output: "No water" };
  const tool = "mcp__garden_planner__water_all_seedlings";
  await openLargeChat(phone, service, "tool", { ...call, tool });
  await phone.tap("Worked for 13s");
  await phone.tap(tool);
  await phone.see("exit 3");
  await phone.atRest();
  expect(illegible(phone).filter((fault) => fault.startsWith("exit 3"))).toEqual([]);
});

test("a command that is a line too long can be unfolded in large letters", async ({
  phone,
  service,
}) => {
  const detail = `echo ${"tide ".repeat(21)}`;
  const ask = { approval_id: "apr_long", kind: "permission", tool: "bash", detail };
  await openLargeChat(phone, service, "approval", ask);
  await phone.see("Show more");
});

test("a long message that is folded in large letters ends with a whole line", async ({
  phone,
  service,
}) => {
  const text = Array.from({ length: 30 }, (_, at) => `tide ${at + 1}`).join("\n");
  await openLargeChat(phone, service, "message", { role: "user", text });
  await phone.see("Show more");
  await phone.atRest();
  expect(illegible(phone).filter((fault) => fault.startsWith("tide 1\n"))).toEqual([]);
});
