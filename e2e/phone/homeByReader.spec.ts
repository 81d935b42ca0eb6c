import { expect, test } from "./journey";
import { Reader } from "./reader";

test("a screen reader finds the open menu alone, and is back at home afterwards", async ({
  phone,
}) => {
  await phone.signIn();
  const reader = new Reader(phone);
  const menu = await reader.hear("button", "Menu");
  await expect
    .poll(() => reader.find("button", "Menu")?.value, "what its red dot means")
    .toBe("Unread notifications");
  await reader.press("button", "Menu");
  await reader.hear("button", "Close menu");
  expect(reader.find("button", "Menu")).toBeUndefined();
  await expect.poll(() => reader.place?.role).toBe("heading");

  await reader.press("button", "Close menu");
  // The very same view: home has stood there all the time.
  await expect.poll(() => reader.place?.node.tag).toBe(menu.node.tag);
});

test("nobody is told of notifications that have been read", async ({ phone }) => {
  const reader = new Reader(phone);
  await phone.signIn();
  const note = () => reader.find("button", "Menu")?.value;
  await expect.poll(note).toBe("Unread notifications");
  phone.open("notifications");
  await phone.tap("Mark all read");
  await phone.atRest();
  phone.back();
  await expect.poll(note).toBeFalsy();
});

test("a session can be pinned, renamed and archived without a swipe", async ({ phone }) => {
  await phone.signIn();
  phone.open("sessions");
  const reader = new Reader(phone);
  const row = /^Why the tide clock is late/;
  await reader.act("button", row, "Pin");
  await phone.until(() => reader.find("button", row)?.actions.includes("Unpin"), "the pin");
  await reader.act("button", row, "More");
  await reader.press("button", "Close menu");
  await phone.until(() => reader.find("button", row), "the list alone");
  await reader.act("button", row, "More");
  await reader.hear("menuitem", "Unpin");
  await reader.press("menuitem", "Rename");
  await reader.hear("textbox", "Rename session");
  await reader.press("button", "Cancel");
  await reader.act("button", row, "Archive");
  await phone.until(() => reader.find("button", row) === undefined, "an empty place");
});

test("the usage of single days can be heard", async ({ phone }) => {
  await phone.signIn();
  phone.open("settings/usage");
  const reader = new Reader(phone);
  const chart = /^Last 7 days · [1-9]/;
  const value = () => reader.find("slider", chart)?.value;
  await expect.poll(value).toBe("By day");
  await reader.act("slider", chart, "decrement");
  await expect.poll(value).toMatch(/^[A-Z][a-z]+ \d+ · \d/);
});

test("an iPhone’s page that is scrolled by a finger on the usage chart keeps the picked day", async ({
  phone,
  system,
}) => {
  await phone.signIn();
  phone.open("settings/usage");
  const reader = new Reader(phone);
  const chart = await reader.hear("slider", /^Last 7 days/);
  const value = () => reader.find("slider", /^Last 7 days/)?.value;
  const day = /^[A-Z][a-z]+ \d+ · \d/;
  phone.drag(chart.node, { x: 5, y: -80 });
  await expect.poll(value).toMatch(system === "ios" ? /^By day$/ : day);
  phone.drag(chart.node, { x: 80, y: 5 });
  await expect.poll(value).toMatch(day);
});
