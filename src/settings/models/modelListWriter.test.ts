/*
 * Checks that edits of a model list run one after another, each on a fresh read, and that a failed
 * one doesn't hold up the next. The first test ends each write by hand, to look at the states in
 * between. The second lets writes succeed at once and makes the read or the edit fail.
 */
import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { createModelListWriter, type ModelListEdit } from "./modelListWriter";

const adding =
  (model: string): ModelListEdit =>
  (models) => ({ ok: true, models: [...models, model] });

/** A service that holds a list, which others may change too. Writes end when they are let go, in their order. */
function slowService(saved: readonly string[]) {
  const held = { saved };
  const sent: { end: (result?: "silent" | "fail") => void }[] = [];
  const ports = {
    read: async () => held.saved,
    write: (models: readonly string[]) =>
      new Promise<readonly string[] | undefined>((resolve, reject) => {
        const end = (result?: "silent" | "fail") => {
          if (result === "fail") return reject();
          // Sorting makes the answer differ from what was sent, which shows whose list the writer
          // keeps.
          held.saved = [...models].sort();
          resolve(result === "silent" ? undefined : held.saved);
        };
        sent.push({ end });
      }),
  };
  return { held, sent, ports };
}

test("each change begins with what is saved by then, here or elsewhere", async () => {
  const { settle } = createClock();
  const { held, sent, ports } = slowService(["b", "elsewhere"]);
  const writer = createModelListWriter(["b", "removed elsewhere"], ports);
  const runs = [writer.run(adding("a")), writer.run(adding("c")), writer.run(adding("d"))];
  await settle();
  // What was loaded before the change would undo it.
  writer.sync(["old"]);
  expect(writer.store.getState()).toEqual(["b", "elsewhere"]);

  sent[0]?.end();
  expect(await runs[0]).toEqual({ ok: true, models: ["a", "b", "elsewhere"] });
  await settle();
  sent[1]?.end("fail");
  expect(await runs[1]).toEqual({ ok: false, reason: "failed" });
  // Set before the third run reads, so "elsewhere" is missing from its result although the second
  // run still saw it.
  held.saved = ["a", "b"];
  await settle();
  sent[2]?.end("silent");
  expect(await runs[2]).toEqual({ ok: true, models: ["a", "b", "d"] });
  // No run is pending now, so sync takes effect, unlike the call above.
  writer.sync(["new"]);
  expect(writer.store.getState()).toEqual(["new"]);
});

test("an edit that refuses writes nothing, and one that throws fails alone", async () => {
  const write = async () => undefined;
  let reached = false;
  const read = async () => (reached ? ["a"] : Promise.reject(new Error("offline")));
  const writer = createModelListWriter(["a"], { read, write });
  expect(await writer.run(adding("b"))).toEqual({ ok: false, reason: "failed" });
  reached = true;
  const refused = writer.run(() => ({ ok: false, reason: "last" }));
  const thrown = writer.run(() => {
    throw new Error("broken");
  });
  // Queued behind a run that rejects; the writer's chain swallows that error, so this edit still
  // gets its turn.
  const added = writer.run(adding("b"));
  expect(await refused).toEqual({ ok: false, reason: "last" });
  await expect(thrown).rejects.toThrow("broken");
  expect(await added).toEqual({ ok: true, models: ["a", "b"] });
});
