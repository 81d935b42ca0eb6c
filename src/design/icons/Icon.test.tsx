import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { Icon } from "./Icon";
import type { IconName } from "./iconSets";
import { PlusMark } from "./PlusMark";

test("each mounted drawing has ids of its own, and refers to them", () => {
  const html = renderToStaticMarkup(
    <>
      <Icon name="app-icon" />
      <Icon name="app-icon" />
      <PlusMark />
      <PlusMark size={16} />
    </>,
  );
  const ids = [...html.matchAll(/ id="([^"]+)"/g)].map((match) => match[1]);
  const references = [...html.matchAll(/url\(#([^)]+)\)/g)].map((match) => match[1]);
  expect(ids.length).toBeGreaterThan(4);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids).toEqual(expect.arrayContaining(references));
});

test("an unknown name takes no space", () => {
  expect(renderToStaticMarkup(<Icon name={"nothing" as IconName} />)).toBe("");
  expect(renderToStaticMarkup(<Icon />)).toBe("");
});
