import { render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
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
  const five = { buckets: [{ key: "gpt-6", input_tokens: 5 }] };
  const answers = [five, undefined, undefined, { buckets: [] }];
  const call = async () => answers.shift() ?? Promise.reject(new Error("gone"));
  const services = { api: { call } } as unknown as Services;
  const page = (day: number, hour: number) => {
    vi.setSystemTime(new Date(2026, 2, day, hour));
    return (
      <ServicesProvider value={services}>
        <Page now={Date.now()} />
      </ServicesProvider>
    );
  };
  const { host, draw } = await render(page(10, 9));
  const reload = () => act(async () => host.querySelector("button")?.click());
  await draw(page(10, 23));
  await reload();
  expect([host.textContent, answers.length]).toEqual(["5", 2]);
  await draw(page(11, 0));
  expect([host.textContent, answers.length]).toEqual(["-", 1]);
  await reload();
  expect(host.textContent).toBe("0");
});
