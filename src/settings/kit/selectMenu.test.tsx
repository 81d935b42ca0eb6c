import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { act } from "react";
import { expect, test, vi } from "vitest";
import { SelectMenu } from "./SelectMenu";
import { selectMenuPlace } from "./selectMenuPlace";

const window = { width: 412, height: 915 };

test.each([
  ["under its row", { top: 100, bottom: 156 }, 160, { top: 160, maxHeight: 160 }],
  ["above it near the lower edge", { top: 700, bottom: 756 }, 160, { top: 536, maxHeight: 160 }],
  ["as high as it may be", { top: 500, bottom: 556 }, 2000, { top: 48, maxHeight: 549 }],
])("the menu lies %s", (_, anchor, height, place) => {
  expect(selectMenuPlace(anchor, { width: 256, height }, window)).toEqual({
    left: 140,
    width: 256,
    ...place,
  });
});

test("a narrow window has room for a narrower menu", () => {
  const place = selectMenuPlace(
    { top: 0, bottom: 56 },
    { width: 256, height: 96 },
    {
      width: 240,
      height: 640,
    },
  );
  expect(place).toMatchObject({ left: 12, width: 216 });
});

/** The browser answers where a view lies a moment later. */
const measured = () => act(() => new Promise((resolve) => setTimeout(resolve)));

const OPTIONS = [
  { value: 7, label: "Week" },
  { value: 30, label: "Month" },
];

test("only another option is reported, and an unknown value is told apart", async () => {
  const onChange = vi.fn();
  const menu = (props: { value?: number; disabled?: boolean }) => (
    <SelectMenu label="Range" options={OPTIONS} onChange={onChange} {...props} />
  );
  const { draw } = await renderWithService(menu({ value: 7 }));
  for (const label of ["Week", "Month"]) {
    await press(byRole("button", "Range: Week"));
    await measured();
    await press(byRole("menuitem", label));
    expect(document.querySelector('[role="menu"]')).toBeNull();
  }
  expect(onChange.mock.calls).toEqual([[30]]);

  await draw(menu({ disabled: true }));
  await press(byRole("button", "Range: —"));
  await measured();
  expect(document.querySelector('[role="menu"]')).toBeNull();
});
