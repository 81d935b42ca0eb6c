/*
 * Renders a group with empty children, a nested array and rows of different icons, and reads the
 * left margins of its separators from the computed styles.
 */
import { render } from "@testing/render";
import { expect, test } from "vitest";
import { ThemeProvider } from "../../theme/ThemeProvider";
import { Group } from "./Group";
import { Row } from "./Row";

test("separators stand between rows only, each where the text below it begins", async () => {
  const icon = <i />;
  const { host } = await render(
    <ThemeProvider initial={{ skin: "ios" }}>
      <Group>
        {null}
        <Row title="first" icon={icon} />
        {false}
        {[<Row key="a" title="with an icon" icon={icon} />, <Row key="b" title="without" />]}
        <Row title="with a wide icon" icon={icon} iconSlot={34} />
      </Group>
    </ThemeProvider>,
  );
  const insets = [...host.querySelectorAll("div")]
    .map((element) => getComputedStyle(element))
    .filter((style) => style.height === "1px")
    .map((style) => style.marginLeft);
  // Four rows make three lines: a plain icon gives 56, no icon gives 18, and a slot of 34 adds 34
  // - 22 = 12 to 56.
  expect(insets).toEqual(["56px", "18px", "68px"]);
});
