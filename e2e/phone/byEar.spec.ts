import { expect, test } from "./journey";
import { Reader } from "./reader";

test("the main road is gone by what is said and named alone", async ({ phone, service }) => {
  const TASK = "A voucher counts twice at the checkout";
  const reader = new Reader(phone);
  const { announced } = phone.device;
  const expected: unknown[] = [];
  /** That work begins is left out: whether it is said depends on how long the work takes. */
  const hears = async (words: RegExp) => {
    expected.push(expect.stringMatching(words));
    await expect.poll(() => announced.filter((text) => text !== "Processing")).toEqual(expected);
  };
  /** Presses what takes no press for a moment, since it has come up in the place of another control. */
  const pressUntilGone = (name: string) =>
    expect
      .poll(async () => {
        const stop = reader.find("button", name);
        if (stop && !stop.disabled) await reader.press("button", name);
        return stop === undefined;
      })
      .toBe(true);

  await reader.press("button", "Continue with Corvane");
  const goOn = service.agent.holdAfter("tool");
  await reader.press("button", "Ask or start a task…");
  await reader.write("What should we work on?", TASK);
  await reader.press("button", "Start");
  await reader.hear("button", "I understand, start");
  await pressUntilGone("I understand, start");
  await reader.hear("button", /^Processing/);
  goOn();
  await hears(/^Needs your OK$/);
  await reader.press("button", "Approve");
  await hears(/^Worked for/);
  const read = reader.stops().map(({ name }) => name);
  const answer = ["What went wrong", "counted its voucher twice", "Results", "billing"];
  expect(read.join("\n")).toMatch(new RegExp(answer.join("[^]*")));

  await reader.write("Message", "Ask me something");
  await reader.press("button", "Send");
  await hears(/^Needs your OK$/);
  await reader.press("button", "Sunday");
  await phone.until(() => reader.find("button", "Sunday")?.selected, "the choice, to be heard");
  await reader.press("button", "Submit");
  await hears(/^Worked for/);

  service.agent.holdAfter("tool");
  await reader.write("Message", "Fix the tests");
  await reader.press("button", "Send");
  await expect.poll(() => announced.at(-1)).toBe("Processing");
  await pressUntilGone("Stop");
  await hears(/^Stopped · Worked for/);
});
