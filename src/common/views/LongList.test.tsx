import { render } from "@testing/render";
import { act } from "react";
import { Text } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { LongList } from "./LongList";

const HEIGHT = 100;

const rowsOf = (name: string, count: number) =>
  Array.from({ length: count }, (_, at) => `${name}${at}`);

const listOf = (data: string[]) => (
  <LongList
    data={data}
    keyExtractor={(name) => name}
    renderItem={({ item }) => <Text>{item} </Text>}
    getItemLayout={(_data, index) => ({ index, length: HEIGHT, offset: index * HEIGHT })}
    windowSize={3}
    maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
  />
);

test("a row that is read stays mounted while many come before it, until the list was scrolled for them", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const old = rowsOf("old", 200);
  const { host, draw } = await render(listOf(old));
  const [scroller] = host.children;
  const size = { offsetHeight: { value: 600 }, scrollHeight: { value: 30_000 } };
  Object.defineProperties(scroller, size);
  const isMounted = (name: string) => host.textContent?.split(" ").includes(name);
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  /** What the list hears of a scroll. */
  const tell = () => act(async () => scroller?.dispatchEvent(new Event("scroll")));
  const scrollTo = async (top: number) => {
    Object.assign(scroller ?? {}, { scrollTop: top });
    await tell();
    await pass(200);
  };

  await scrollTo(5000);
  expect(isMounted("old50")).toBe(true);
  await draw(listOf([...rowsOf("new", 100), ...old]));
  // An older scroll, of which the browser tells before it lays out the new rows.
  await tell();
  await pass(80);
  expect(isMounted("old50")).toBe(true);
  await scrollTo(15_000);
  expect(isMounted("old50")).toBe(true);
  await scrollTo(20_000);
  expect([isMounted("old50"), isMounted("old100")]).toEqual([false, true]);
});
