import { expect, test } from "./journey";
import { isField } from "./layout";
import { openScreen } from "./openScreen";
import { Reader } from "./reader";
import { textOf } from "./viewTree";

test("a finger that slides off a chart or slider goes on picking by where it is", async ({
  phone,
}) => {
  const reader = new Reader(phone);
  const pickedAfter = async (control: RegExp | string, by: { x: number; y: number }) => {
    const { node } = await reader.hear("slider", control);
    await phone.atRest();
    phone.drag(node, by);
    await phone.atRest();
    return reader.find("slider", control)?.value;
  };
  await phone.signIn();
  phone.open("settings/usage");
  const chart = /^Last 7 days/;
  const day = await pickedAfter(chart, { x: 110, y: 0 });
  expect(day).toMatch(/^[A-Z][a-z]+ \d+ · \d/);
  expect(await pickedAfter(chart, { x: 110, y: 60 })).toBe(day);

  phone.open("chat/ses_tides");
  await phone.see("Message");
  openScreen(phone, "ChatMap", { sessionId: "ses_tides" });
  const turn = await pickedAfter("Conversation map", { x: 40, y: 0 });
  expect(turn).toMatch(/^Turn \d+ of \d+$/);
  expect(await pickedAfter("Conversation map", { x: 40, y: 200 })).toBe(turn);
});

for (const page of ["chat/ses_tides", "new"]) {
  test(`the second press of an unsteady hand on “Permissions” chooses none: ${page}`, async ({
    phone,
  }) => {
    await phone.signIn();
    phone.open(page);
    await phone.tap(/^Permissions: /);
    expect(phone.takesTouches(await phone.see("Ask for approval"))).toBe(false);
    await phone.tap("Ask for approval");
    await phone.see("Permissions: Ask for approval");
  });
}

test("a choice counts, though the keyboard of the page beneath is open above its sheet", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("new");
  const field = await phone.until(() => phone.shown().find(isField), "the message’s field");
  await phone.tap(/^Permissions: /);
  await phone.see("Approve for me");
  phone.app.screen.keyboard.focus(field);
  await phone.until(() => phone.app.screen.keyboard.isOpen, "the keyboard");
  await phone.tap("Approve for me");
  await phone.see("Permissions: Approve for me");
});

test("“New session” has its title again after a quick fling back to the top of the list", async ({
  phone,
}) => {
  await phone.signIn();
  phone.open("sessions");
  const title = () =>
    phone.shown().find((node) => node.type === "RCTText" && textOf(node) === "New session");
  await phone.until(title, "the title");
  await phone.see(/^Ten names for a library/);
  await phone.atRest();
  const scroll = (to: number) => {
    const list = phone.shown().findLast(({ type }) => /ScrollView$/.test(type));
    if (list) phone.app.screen.scroll(list, to);
  };
  scroll(300);
  await phone.until(() => !title(), "the small button");
  scroll(200);
  scroll(0);
  await phone.until(title, "the title");
});

test("a row that was drawn open is pushed shut again, and its page stays", async ({ phone }) => {
  await phone.signIn();
  phone.open("sessions");
  const row = await phone.see(/^Put the seed library online/);
  phone.drag(row, { x: -200, y: 0 });
  await phone.see("Archive");
  await phone.atRest();
  phone.drag(row, { x: 200, y: 0 });
  await phone.until(() => !phone.find("Archive"), "a shut row");
  await phone.atRest();
  expect(phone.app.screen.tree.current(row)).toBeDefined();
});
