/*
 * Runs the busy scenario on a clock that the test moves by hand and reads the terminal's lines
 * after each advance, then checks line breaking on its own.
 */
import { startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { terminalLines } from "./terminalLines";
import { wrapText } from "./textWidth";

test("the terminal shows the steps of running sessions as they come, and else a prompt", async () => {
  const { clock, service } = startLocalService({ scenario: "busy", pace: 1 });
  const lines = () => {
    const working = service.sessions.ownedBy("usr_mara").filter(({ state }) => state === "running");
    return terminalLines(working, 40).map(({ text }) => text);
  };
  await clock.advance(2000);
  expect(lines()).toEqual([
    "$ curl -s town.example/trees.json | head -c 200",
    '[{"species":"lime","height":21}, …]',
    "$ read benches.csv",
    "id,lat,lon",
    "1,59.32,18.07",
    "$ python3 shade.py --hour 12",
  ]);
  await clock.advance(23_000);
  expect(lines().slice(5)).toEqual(["$ python3 shade.py --hour 12", "bench 1: shade"]);
  await clock.advance(300_000);
  // With no steps left to show, a lone prompt remains.
  expect(lines()).toEqual(["$ "]);
});

test("lines break at spaces, and within words that are too long", () => {
  expect(wrapText("sow the beans\n\nin May", 6)).toEqual(["sow the", "beans", "", "in May"]);
  // Plain letters count 0.6 each, so three fit in 1.8 and "words" breaks after "wor". Chinese
  // characters count 1, which gives three to a line in the last case.
  expect(wrapText("two words", 1.8)).toEqual(["two", "wor", "ds"]);
  expect(wrapText("donaudampf", 3)).toEqual(["donau", "dampf"]);
  expect(wrapText("给图书馆打电话", 3)).toEqual(["给图书", "馆打电", "话"]);
});
