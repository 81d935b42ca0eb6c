import { createDevice } from "@testing/testApp";
import { expect, test } from "vitest";
import { KeptDrafts } from "@/services/remembered/drafts";
import { FirstDraft } from "./firstDraft";

function openSheets() {
  const kept = new KeptDrafts(createDevice().storage, "usr_mara");
  return (given?: string) => {
    const text = new FirstDraft(kept, given);
    const close = text.open();
    const write = (next: string) => text.store.setState(next, true);
    return { text, close, write, shown: text.store.getState };
  };
}

test("a message that doesn't arrive comes back into the sheet that is open by then", () => {
  const open = openSheets();
  const first = open();
  first.write("one");
  expect(first.text.take()).toBe("one");
  expect(first.shown()).toBe("one");
  first.close();

  const second = open();
  expect(second.shown()).toBe("");
  second.write("two");
  first.text.ended(false);
  expect(second.shown()).toBe("two\none");
  second.text.take();
  second.text.ended(true);
  second.close();
  expect(open().shown()).toBe("");
});

test("what a link has written into the sheet leaves the draft alone", () => {
  const open = openSheets();
  open().write("mine");
  const linked = open("from a link");
  linked.write("from a link, changed");
  linked.text.take();
  linked.text.ended(false);
  expect([linked.shown(), open().shown()]).toEqual(["from a link, changed", "mine"]);
});
