/*
 * Renders a probe under two nested providers and reads the theme's settings back from its text.
 * Pressing a probe changes the settings of its nearest provider.
 */
import { byRole, press, render } from "@testing/render";
import { Text } from "react-native";
import { expect, test } from "vitest";
import { ThemeProvider, type ThemeSettings, useThemeSettings } from "./ThemeProvider";
import { useTheme } from "./useTheme";

function Probe({ label }: { label: string }) {
  const { skin, family, mode } = useTheme();
  const { set } = useThemeSettings();
  // Both patches are set within one press, before a new render. If each were merged into the
  // settings of the last render, the second would undo the dark mode.
  const change = (...patches: Partial<ThemeSettings>[]) => patches.forEach(set);
  return (
    <Text
      role="button"
      aria-label={label}
      onPress={() => change({ mode: "dark" }, { family: "iris" })}
    >
      {[skin, family, mode].join(" ")}
    </Text>
  );
}

test("two changes in a row both count, and an inner provider keeps to itself", async () => {
  await render(
    <ThemeProvider initial={{ mode: "light" }}>
      <Probe label="outer" />
      <ThemeProvider initial={{ skin: "ios", mode: "dark" }}>
        <Probe label="inner" />
      </ThemeProvider>
    </ThemeProvider>,
  );
  const seen = () => ["outer", "inner"].map((label) => byRole("button", label).textContent);
  expect(seen()).toEqual(["android midnight light", "ios midnight dark"]);
  // Only the outer probe is pressed, so the inner text must stay as it was.
  await press(byRole("button", "outer"));
  expect(seen()).toEqual(["android iris dark", "ios midnight dark"]);
});
