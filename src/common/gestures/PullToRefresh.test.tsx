import { render } from "@testing/render";
import { act } from "react";
import { Pressable, ScrollView, Text } from "react-native";
import { expect, test, vi } from "vitest";
import { ThemeProvider } from "@/design/theme/ThemeProvider";
import { PullToRefresh } from "./PullToRefresh";

test("a drag down from the top refreshes once and presses nothing", async () => {
  const onRefresh = vi.fn(() => Promise.resolve());
  const onPress = vi.fn();
  const { host } = await render(
    <ThemeProvider>
      <ScrollView refreshControl={<PullToRefresh onRefresh={onRefresh} />}>
        <Pressable onPress={onPress}>
          <Text>Row</Text>
        </Pressable>
      </ScrollView>
    </ThemeProvider>,
  );
  const row = [...host.querySelectorAll("div")].findLast((node) => node.textContent === "Row");
  const list = row?.parentElement;
  const drag = (toX: number, toY: number) =>
    act(async () => {
      const send = (type: string, clientX: number, clientY: number) =>
        row?.dispatchEvent(new MouseEvent(type, { clientX, clientY, bubbles: true }));
      send("mousedown", 50, 100);
      send("mousemove", (50 + toX) / 2, (100 + toY) / 2);
      send("mousemove", toX, toY);
      send("mouseup", toX, toY);
      send("click", toX, toY);
    });

  await drag(50, 100);
  await drag(60, 220);
  // Only the first was a press.
  expect([onRefresh.mock.calls.length, onPress.mock.calls.length]).toEqual([1, 1]);
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  await drag(60, 150);
  await drag(250, 150);
  await drag(50, 20);
  Object.assign(list ?? {}, { scrollTop: 10 });
  await drag(60, 220);
  expect(onRefresh).toHaveBeenCalledTimes(1);
});
