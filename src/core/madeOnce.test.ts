import { expect, test } from "vitest";
import { madeOnce } from "./madeOnce";

test("all who ask share one making, and a failure isn't kept", async () => {
  const outcomes = [Promise.reject(new Error("locked")), Promise.resolve("open")];
  const get = madeOnce(() => outcomes.shift() ?? Promise.resolve("a second one"));
  const both = await Promise.allSettled([get(), get()]);
  expect(both.map(({ status }) => status)).toEqual(["rejected", "rejected"]);
  expect([await get(), await get()]).toEqual(["open", "open"]);
});
