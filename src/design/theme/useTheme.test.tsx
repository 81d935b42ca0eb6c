import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, test } from "vitest";
import { ThemeProvider, type ThemeSettings, useThemeSettings } from "./ThemeProvider";
import { useTheme } from "./useTheme";

function Probe() {
  const { skin, family, mode } = useTheme();
  const { set } = useThemeSettings();
  const change = (...patches: Partial<ThemeSettings>[]) => patches.forEach(set);
  return (
    <button type="button" onClick={() => change({ mode: "dark" }, { family: "iris" })}>
      {`${skin} ${family} ${mode}`}
    </button>
  );
}

test("two changes in a row both count, and an inner provider keeps to itself", () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const page = document.createElement("div");
  const root = createRoot(page);
  const seen = () => [...page.querySelectorAll("button")].map((button) => button.textContent);
  document.body.append(page);
  act(() =>
    root.render(
      <ThemeProvider initial={{ mode: "light" }}>
        <Probe />
        <ThemeProvider initial={{ skin: "ios", mode: "dark" }}>
          <Probe />
        </ThemeProvider>
      </ThemeProvider>,
    ),
  );
  expect(seen()).toEqual(["android midnight light", "ios midnight dark"]);
  act(() => page.querySelector("button")?.click());
  expect(seen()).toEqual(["android iris dark", "ios midnight dark"]);
  act(() => root.unmount());
});
