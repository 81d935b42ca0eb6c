/*
 * Checks useServerSearch with fake timers and a feed whose service answers on demand. Each call
 * puts its query into asked and its resolver into answers, so the test decides when an answer
 * arrives; found collects what reaches the lists.
 */
import { render } from "@testing/render";
import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ShellFeed } from "./shellFeed";
import { useServerSearch } from "./useServerSearch";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

function Search({ feed, query }: { feed: ShellFeed; query: string }) {
  return useServerSearch(feed, query) ? "searching" : "still";
}

test("asks once typing pauses; a late answer counts for the lists but not for the spinner", async () => {
  const asked: string[] = [];
  const answers: (() => void)[] = [];
  const found: string[] = [];
  const feed = {
    services: {
      waitingLoads: { ended() {}, forget() {} },
      api: {
        call: (_id: string, { q }: { q: string }) =>
          new Promise((resolve) => {
            asked.push(q);
            answers.push(() => resolve({ sessions: [q] }));
          }),
      },
    },
    putFetched: (sessions: string[]) => found.push(...sessions),
  } as never;
  const { host, draw } = await render(<Search feed={feed} query="" />);
  // Redraws first, then moves the clock inside act, so that the effect has set its timer before
  // time passes.
  const type = async (query: string, ms: number) => {
    await draw(<Search feed={feed} query={query} />);
    await act(() => vi.advanceTimersByTimeAsync(ms));
  };

  await type("a", 299);
  await type("ab", 299);
  expect([asked, host.textContent]).toEqual([[], "still"]);
  // The trailing space is trimmed, so the timer set for "ab" keeps running: 299 + 1 = 300 ms.
  await type("ab ", 1);
  expect([asked, host.textContent]).toEqual([["ab"], "searching"]);
  await type("abc", 300);
  // The answer to "ab" comes after "abc" was asked: its sessions are kept, but the spinner stays.
  await act(async () => answers[0]?.());
  expect([asked, found, host.textContent]).toEqual([["ab", "abc"], ["ab"], "searching"]);
  await type("  ", 1000);
  expect([asked.length, host.textContent]).toEqual([2, "still"]);
  await act(async () => answers[1]?.());
  expect(found).toEqual(["ab", "abc"]);
});
