import { describe, expect, it } from "vitest";
import {
  backoffMs,
  isRestartClose,
  parseCloseReason,
  planReconnect,
  type ReconnectSituation,
  rateLimitedDelayMs,
  restartDelayMs,
  retryAfterMs,
} from "./reconnectPolicy";

const timings = {
  backoffBaseMs: 1000,
  backoffMaxMs: 30_000,
  backgroundBackoffMaxMs: 60_000,
  firstLossDelayMs: 250,
};
const failed = { live: false };
const lost = { live: true, close: { code: 1006, reason: "" } };
const restart = { live: true, close: { code: 1012, reason: '{"retry_after_ms":4000}' } };
const restartWithoutWait = { live: true, close: { code: 1001, reason: "" } };
/** A moment in, and one after, a restart window that ends at 5000. */
const during = { restartUntil: 5000, now: 4999 };
const after = { restartUntil: 5000, now: 5000 };

describe("planReconnect", () => {
  it.each<[string, Partial<ReconnectSituation>, [number, number], boolean]>([
    ["a first connection that failed", { loss: failed }, [500, 1500], true],
    ["the first loss of a live connection", { loss: lost }, [0, 250], true],
    ["a second loss", { loss: lost, attempt: 1 }, [1000, 3000], true],
    ["the third failure", { loss: failed, attempt: 2 }, [2500, 7500], true],
    ["the fourth", { loss: failed, attempt: 3 }, [5000, 15_000], true],
    ["all later ones", { loss: failed, attempt: 9 }, [15_000, 30_000], true],
    [
      "long in the background",
      { loss: failed, attempt: 5, foreground: false },
      [30_000, 60_000],
      true,
    ],
    ["offline", { loss: lost, offline: true }, [30_000, 60_000], true],
    ["a restart that names its wait", { loss: restart }, [4000, 4000], false],
    ["a restart that names none", { loss: restartWithoutWait }, [0, 3000], false],
    ["a second restart soon after", { loss: restart, ...during }, [500, 1500], true],
    ["a failure while restarting", { loss: failed, ...during }, [2000, 3000], false],
    ["a live loss while restarting", { loss: lost, ...during }, [0, 250], true],
    ["a failure after the restart", { loss: failed, ...after }, [500, 1500], true],
  ])("%s", (_, situation, [least, most], counts) => {
    const plan = (draw: number) =>
      planReconnect({
        loss: failed,
        attempt: 0,
        now: 0,
        offline: false,
        foreground: true,
        timings,
        draw,
        ...situation,
      });
    expect([plan(0).delayMs, plan(1).delayMs]).toEqual([least, most]);
    expect(plan(0).counts).toBe(counts);
  });

  it("keeps the restart window for three minutes from its first restart", () => {
    const base = { attempt: 0, offline: false, foreground: true, timings, draw: 0 };
    const first = planReconnect({ ...base, loss: restart, now: 1000 });
    expect(first.restartUntil).toBe(181_000);
    const again = planReconnect({ ...base, loss: restart, now: 90_000, restartUntil: 181_000 });
    expect(again.restartUntil).toBe(181_000);
    const later = planReconnect({ ...base, loss: failed, now: 181_000, restartUntil: 181_000 });
    expect(later.restartUntil).toBeUndefined();
  });
});

describe("waits that the service asks for", () => {
  it.each([
    ['{"retry_after_ms":4000}', 4000],
    ['{"retry_after_ms":0}', 0],
    ['{"retry_after_ms":90000}', 30_000],
    ['{"retry_after_ms":-1}', undefined],
    ['{"retry_after_ms":1.5}', undefined],
    ["{}", undefined],
    ["[4000]", undefined],
    ["null", undefined],
    ["going away", undefined],
    ["", undefined],
  ])("reads the close reason %s", (reason, wait) => {
    expect(parseCloseReason(reason)).toBe(wait);
    expect(restartDelayMs(reason, 0.5)).toBe(wait ?? 1500);
  });

  it.each([
    [" 12 ", 12_000],
    ["0", 0],
    ["1.5", undefined],
    ["Mon, 02 Mar 2026 09:00:00 GMT", undefined],
    [undefined, undefined],
  ])("reads the header %s", (header, wait) => {
    expect(retryAfterMs(header)).toBe(wait);
  });

  it("spreads the end of a rate limit", () => {
    expect(rateLimitedDelayMs(undefined, 0)).toBe(5000);
    expect(rateLimitedDelayMs(undefined, 1)).toBe(6000);
    expect(rateLimitedDelayMs(90_000, 0)).toBe(30_000);
  });
});

it("survives odd draws and attempts", () => {
  expect(backoffMs(-3, Number.NaN)).toBe(500);
  expect(backoffMs(1.9, 7)).toBe(3000);
  expect(backoffMs(0, 0.5, 0.1)).toBe(100);
  expect(isRestartClose(undefined)).toBe(false);
});
