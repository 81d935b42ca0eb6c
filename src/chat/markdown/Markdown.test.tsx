import { byRole, press, render } from "@testing/render";
import { expect, it } from "vitest";
import { Markdown } from "./Markdown";

const shown = async (markdown: string, done = true) => {
  const { host } = await render(<Markdown markdown={markdown} done={done} />);
  return host.textContent;
};

it.each([
  ["3. a\n7. b", "3.a4.b"],
  ["1. [x] a\n2. [ ] b\n3. c", "☑\uFE0Ea☐b3.c"],
  ["- a\n  - `b`\n\n> c\n***d***", "•a•bc\nd"],
  ["```ts\na < b\n```", "tsa < b"],
  ["|a|b|\n|-|-|\n|c|", "abc"],
  ["", ""],
])("draws %j", async (markdown, text) => {
  expect(await shown(markdown)).toBe(text);
});

it("draws an answer that is still arriving without its open signs", async () => {
  expect(await shown("see **the `cart", false)).toBe("see the cart");
});

it("tells a screen reader the level of headings, and what is a table", async () => {
  const { host } = await render(<Markdown markdown={"### a\n|b|c|\n|-|-|\n|d|e|"} />);
  expect(host.querySelector("h3")?.textContent).toBe("a");
  const rows = byRole("table").querySelectorAll('[role="row"]');
  expect(
    [...rows].map((row) => [...row.children].map((cell) => cell.role ?? cell.getAttribute("role"))),
  ).toEqual([
    ["columnheader", "columnheader"],
    ["cell", "cell"],
  ]);
});

it("hands over the address of a pressed link", async () => {
  const opened: string[] = [];
  await render(
    <Markdown markdown="[**a** b](https://a.io/b)" hash="1" onLink={(href) => opened.push(href)} />,
  );
  await press(byRole("link", "a b"));
  expect(opened).toEqual(["https://a.io/b"]);
});
