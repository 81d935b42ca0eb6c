import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { createModelListWriter, type ModelListEdit } from "./modelListWriter";

const adding =
  (model: string): ModelListEdit =>
  (models) => ({ ok: true, models: [...models, model] });

/** A service whose writes end when they are let go, in their order. */
function slowWrites() {
  const sent: { models: readonly string[]; end: (saved?: string[] | "fail") => void }[] = [];
  const write = (models: readonly string[]) =>
    new Promise<readonly string[] | undefined>((resolve, reject) => {
      sent.push({ models, end: (saved) => (saved === "fail" ? reject() : resolve(saved)) });
    });
  return { sent, write };
}

test("each change begins with what the one before it has saved", async () => {
  const { settle } = createClock();
  const { sent, write } = slowWrites();
  const writer = createModelListWriter(["a"], write);
  const runs = [writer.run(adding("b")), writer.run(adding("c")), writer.run(adding("d"))];
  await settle();
  // What was loaded before the change would undo it.
  writer.sync(["old"]);
  expect(writer.store.getState()).toEqual(["a"]);

  sent[0]?.end(["b", "a"]);
  expect(await runs[0]).toEqual({ ok: true, models: ["b", "a"] });
  await settle();
  sent[1]?.end("fail");
  expect(await runs[1]).toEqual({ ok: false, reason: "failed" });
  await settle();
  sent[2]?.end();
  expect(await runs[2]).toEqual({ ok: true, models: ["b", "a", "d"] });
  writer.sync(["new"]);
  expect(writer.store.getState()).toEqual(["new"]);
});

test("an edit that refuses writes nothing, and one that throws fails alone", async () => {
  const writer = createModelListWriter(["a"], async () => undefined);
  const refused = writer.run(() => ({ ok: false, reason: "last" }));
  const thrown = writer.run(() => {
    throw new Error("broken");
  });
  const added = writer.run(adding("b"));
  expect(await refused).toEqual({ ok: false, reason: "last" });
  await expect(thrown).rejects.toThrow("broken");
  expect(await added).toEqual({ ok: true, models: ["a", "b"] });
});
