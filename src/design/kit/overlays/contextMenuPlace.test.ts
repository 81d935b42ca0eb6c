import { expect, test } from "vitest";
import { contextMenuPlace } from "./contextMenuPlace";

const window = { height: 844, insets: { top: 47, bottom: 34 } };
const rows = { itemHeight: 46, padding: 14 };

test.each([
  ["under its anchor", { anchorY: 300, items: 5 }, 306],
  ["above an anchor near the lower edge", { anchorY: 700, items: 5 }, 354],
  ["in the middle", { items: 5 }, 281],
  ["from the upper edge when it is too high for either side", { anchorY: 400, items: 14 }, 59],
  ["from the upper edge when it is higher than the window", { items: 40 }, 59],
])("lies %s, and within the window", (_place, menu, top) => {
  const place = contextMenuPlace({ ...rows, ...menu }, window);
  expect(place).toEqual({ top, maxHeight: 844 - 34 - 16 - top });
});
