import { expect, test } from "vitest";
import { withTabStops } from "./tabStops";

test.each([
  ["func main() {\n\tif ok {\n\t\treturn\n", "func main() {\n    if ok {\n        return\n"],
  ["+\tid\tname\n+\t1234\tMara\t", "+   id  name\n+   1234    Mara    "],
])("blanks lead to every fourth column: %j", (code, drawn) => {
  expect(withTabStops(code)).toBe(drawn);
});
