import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { act } from "react";
import { Text } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { useUsage } from "./useUsage";

silenceResizeObserver();

const Stack = createNativeStackNavigator();

function Page() {
  const { data, error } = useUsage(7);
  const days = data && `${data.days[0]?.date} to ${data.days.at(-1)?.date}`;
  return <Text>{days ?? (error ? "failed" : "loading")}</Text>;
}

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

test("the last days are those before the user came back, or none", async () => {
  vi.useFakeTimers({
    toFake: ["Date", "setInterval", "clearInterval"],
    now: Date.UTC(2026, 2, 2, 9),
  });
  const visibility = vi.spyOn(document, "visibilityState", "get");
  onTestFinished(() => {
    vi.useRealTimers();
    visibility.mockRestore();
  });
  const { host, service, settle } = await renderWithService(
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Usage" component={Page} />
    </Stack.Navigator>,
    { scenario: "busy" },
  );
  /** The app goes to the background, and comes back after so many days. */
  async function comeBackAfter(days: number) {
    for (const state of ["hidden", "visible"] as const) {
      visibility.mockReturnValue(state);
      await act(async () => document.dispatchEvent(new Event("visibilitychange")));
      if (state === "hidden") vi.setSystemTime(Date.now() + days * DAY);
    }
    await settle();
    return host.textContent;
  }
  const fail = (times: number) =>
    service.trouble.call({ operation: "usage.Query", code: "FORBIDDEN", times });

  expect(host.textContent).toBe("2026-02-24 to 2026-03-02");
  expect(await comeBackAfter(3)).toBe("2026-02-27 to 2026-03-05");
  await settle(() => vi.advanceTimersByTime(MINUTE));

  fail(4);
  expect(await comeBackAfter(0)).toBe("2026-02-27 to 2026-03-05");
  fail(8);
  await comeBackAfter(1);
  await settle(() => vi.advanceTimersByTime(MINUTE));
  expect(host.textContent).toBe("failed");
});
