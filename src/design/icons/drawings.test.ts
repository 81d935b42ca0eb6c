import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { iconXml } from "./iconSets";

const folder = new URL("./drawings/", import.meta.url);
const outlines = (svg: string) => svg.match(/ d="[^"]*"/g);

test("the sets hold the drawings as they stand in their folder", () => {
  for (const file of readdirSync(folder)) {
    const drawing = readFileSync(new URL(file, folder), "utf8");
    expect(outlines(iconXml(file.replace(".svg", "")) ?? ""), file).toEqual(outlines(drawing));
  }
});
