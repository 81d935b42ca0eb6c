import { expect, it } from "vitest";
import { presenceFromEvent, presenceFromFetch, samePresence } from "./runnerPresence";

const at = "2026-03-02T09:00:00Z";

it("knows since when only of a runner that doesn't answer", () => {
  const silent = { supported: true, state: "unresponsive", since: at };
  expect(presenceFromEvent({ state: "unresponsive", started_at: at })).toEqual(silent);
  expect(presenceFromEvent({ state: "online", started_at: at })).toEqual({
    supported: true,
    state: "online",
  });
  const fetched = { state: "unresponsive", unresponsive_since: at };
  expect(presenceFromFetch(fetched, false)).toEqual(silent);
  expect(samePresence(presenceFromFetch(fetched, false), presenceFromFetch(fetched, true))).toBe(
    false,
  );
});
