/*
 * Checks, against a faked service and clock, which figures the hook keeps when its queries fail,
 * within one day and across midnight.
 */
import { renderWithService } from "@testing/renderWithService";
import { expect, onTestFinished, test, vi } from "vitest";
import { useUsageToday } from "./useUsageToday";

function Page({ now }: { now: number }) {
  const { data, reload } = useUsageToday(now);
  return (
    <button type="button" onClick={reload}>
      {data ? data.tokens : "-"}
    </button>
  );
}

test("a failure leaves the last figures, but yesterday's never pass for today's", async () => {
  onTestFinished(() => void vi.useRealTimers());
  // The clock is set along with the prop because the hook takes its day from `now` but loads with
  // `Date.now()`.
  const page = (day: number, hour: number) => {
    vi.setSystemTime(new Date(2026, 2, day, hour));
    return <Page now={Date.now()} />;
  };
  const { host, draw, settle, service, calls } = await renderWithService(page(10, 9), {
    prepare: ({ service }) =>
      service.usage.of("usr_mara").add({ at: Date.now(), model: "gpt-6", input_tokens: 5 }),
  });
  const reload = () => settle(() => host.querySelector("button")?.click());
  // The reload at 23:00 and the load at midnight use up both failures, so the last reload succeeds
  // and finds 0.
  service.trouble.call({ operation: "usage.Query", code: "FORBIDDEN", times: 2 });
  await draw(page(10, 23));
  await reload();
  expect([host.textContent, calls().length]).toEqual(["5", 2]);
  await draw(page(11, 0));
  await settle();
  expect([host.textContent, calls().length]).toEqual(["-", 3]);
  await reload();
  expect(host.textContent).toBe("0");
});
