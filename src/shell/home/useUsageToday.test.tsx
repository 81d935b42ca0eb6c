import { render } from "@testing/render";
import { expect, test } from "vitest";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import { useUsageToday } from "./useUsageToday";

function Page({ now }: { now: number }) {
  const { data } = useUsageToday(now);
  return data ? `${data.tokens}` : "-";
}

test("the figures change with the day, and a failure leaves the last ones", async () => {
  const answers = [{ buckets: [{ key: "gpt-6", input_tokens: 5 }] }, undefined, { buckets: [] }];
  const call = async () => answers.shift() ?? Promise.reject(new Error("gone"));
  const services = { api: { call } } as unknown as Services;
  const page = (day: number, hour: number) => (
    <ServicesProvider value={services}>
      <Page now={new Date(2026, 2, day, hour).getTime()} />
    </ServicesProvider>
  );
  const { host, draw } = await render(page(10, 9));
  await draw(page(10, 23));
  expect([host.textContent, answers.length]).toEqual(["5", 2]);
  await draw(page(11, 0));
  expect([host.textContent, answers.length]).toEqual(["5", 1]);
  await draw(page(12, 0));
  expect(host.textContent).toBe("0");
});
