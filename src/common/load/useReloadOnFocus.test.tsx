import { NavigationContext } from "@react-navigation/native";
import { render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { appState } from "@/services/platform/device/appState";
import { useFocusGained } from "./useFocusGained";
import { useReloadOncePast } from "./useReloadOncePast";
import { useReloadOnFocus } from "./useReloadOnFocus";

/** A screen in focus, its navigator and the app's state, which the test changes by hand. */
function pretendScreen() {
  const heard = { focus: new Set<() => void>(), blur: new Set<() => void>() };
  let focused = true;
  let tell = (_state: string) => {};
  const onChange = vi.spyOn(appState, "onChange").mockImplementation((listener) => {
    tell = listener;
    return () => {};
  });
  onTestFinished(() => onChange.mockRestore());
  return {
    navigation: {
      isFocused: () => focused,
      addListener(event: keyof typeof heard, listener: () => void) {
        heard[event].add(listener);
        return () => {};
      },
    },
    focus(value: boolean) {
      focused = value;
      act(() => {
        for (const listener of heard[value ? "focus" : "blur"]) listener();
      });
    },
    app(...states: string[]) {
      for (const state of states) act(() => tell(state));
    },
  };
}

function Page({ seen }: { seen: string[] }) {
  useReloadOnFocus(() => seen.push("load"));
  useFocusGained(() => seen.push("focus"));
  return null;
}

test("a screen loads again when the user comes back to it, from another one or from outside the app", async () => {
  const { navigation, focus, app } = pretendScreen();
  const seen: string[] = [];
  await render(
    <NavigationContext value={navigation as never}>
      <Page seen={seen} />
    </NavigationContext>,
  );
  focus(true);
  // A system's dialog stood over the app.
  app("inactive", "active");
  expect(seen).toEqual([]);

  app("inactive", "background", "inactive", "active");
  expect(seen.splice(0)).toEqual(["load"]);

  focus(false);
  app("background", "active");
  expect(seen).toEqual([]);
  focus(true);
  expect(seen).toEqual(["load", "focus"]);
});

function Dated({ seen, time }: { seen: string[]; time: string }) {
  useReloadOncePast(() => seen.push(time), [undefined, "soon", time]);
  return null;
}

test("what names a time is loaded again once that has passed, at most once a minute", async () => {
  vi.useFakeTimers({
    toFake: ["Date", "setInterval", "clearInterval"],
    now: Date.UTC(2026, 2, 2, 9),
  });
  onTestFinished(() => void vi.useRealTimers());
  const { navigation, focus } = pretendScreen();
  const seen: string[] = [];
  const view = (time: string) => (
    <NavigationContext value={navigation as never}>
      <Dated seen={seen} time={time} />
    </NavigationContext>
  );
  const { draw } = await render(view("2026-03-02T09:02:30Z"));
  const wait = (minutes: number) => act(() => vi.advanceTimersByTime(minutes * 60_000));
  wait(2);
  expect(seen).toEqual([]);
  wait(2);
  expect(seen.splice(0)).toHaveLength(2);
  focus(false);
  wait(2);
  focus(true);
  await draw(view("2026-03-02T11:00:00Z"));
  wait(2);
  expect(seen).toEqual([]);
});
