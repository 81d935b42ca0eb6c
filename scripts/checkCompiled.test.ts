/*
 * Feeds small functions to `skippedIn` and compares the lines at which the compiler gives up with
 * those expected.
 */
import { expect, test } from "vitest";
import { skippedIn } from "./checkCompiled.mjs";

const readsRef = "const seen = useRef(0);\nreturn <Text>{seen.current}</Text>;";
const plain = "const [n] = useState(0);\nreturn <Text>{n}</Text>;";

test.each([
  ["a plain component", `function A() {\n${plain}}`, []],
  ["a ref read during render", `function A() {\n${readsRef}}`, [3]],
  ["the same in a hook", `const useA = () => {\n${readsRef}}`, [3]],
  ["the same with “use no memo”", `function A() {"use no memo";\n${readsRef}}`, []],
  [
    "beside one that says so",
    `function A() {"use no memo";\n${plain}}\nfunction B() {\n${readsRef}}`,
    [6],
  ],
])("%s", (_, code, lines) => {
  // The set folds several reports on one line into one.
  expect([...new Set(skippedIn("a.tsx", code).map(({ line }) => line))]).toEqual(lines);
});
