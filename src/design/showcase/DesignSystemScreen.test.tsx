/*
 * Renders the showcase beside a small app under the same provider, switches the showcase's theme,
 * and checks that it starts from the app's settings while the app keeps its own.
 */
import { byRole, press, render } from "@testing/render";
import { Text } from "react-native";
import { expect, test } from "vitest";
import { ThemeProvider } from "../theme/ThemeProvider";
import { useTheme } from "../theme/useTheme";
import { DesignSystemScreen } from "./DesignSystemScreen";

const App = () => {
  const { skin, family, mode } = useTheme();
  return <Text id="app">{`${skin} ${family} ${mode}`}</Text>;
};

test("begins with the app's theme and leaves it alone", async () => {
  const { host } = await render(
    <ThemeProvider initial={{ family: "iris", mode: "dark" }}>
      <App />
      <DesignSystemScreen />
    </ThemeProvider>,
  );
  // The three switches stand at the top, so the first three checked radios are theirs: skin,
  // family and mode. Choices in the samples further down are cut off.
  const chosen = () =>
    [...host.querySelectorAll('[role="radio"][aria-checked="true"]')]
      .slice(0, 3)
      .map((radio) => radio.getAttribute("aria-label"));
  expect(chosen()).toEqual(["Android", "Iris", "深色"]);
  for (const name of ["iOS", "浅色"]) await press(byRole("radio", name));
  expect(chosen()).toEqual(["iOS", "Iris", "浅色"]);
  // The app's text reads the outer provider, which the two presses must not reach.
  expect(host.querySelector("#app")?.textContent).toBe("android iris dark");
});
