import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, test } from "vitest";
import { setLocale } from "./locale";
import type { Translator } from "./translator";
import { useT } from "./useT";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

function Title({ onDraw }: { onDraw(t: Translator["t"]): void }) {
  const { t } = useT();
  onDraw(t);
  return t("Untitled");
}

test("a mounted view changes its texts with the language, and draws only then", () => {
  const drawnWith: Translator["t"][] = [];
  const host = document.createElement("div");
  const root = createRoot(host);
  act(() => root.render(<Title onDraw={(t) => drawnWith.push(t)} />));
  expect(host.textContent).toBe("Untitled");
  act(() => setLocale("en"));
  expect(drawnWith).toHaveLength(1);
  act(() => setLocale("zh-CN"));
  expect(host.textContent).toBe("未命名");
  // What is memoised on these functions must not outlive the language.
  expect(new Set(drawnWith).size).toBe(2);
  act(() => root.unmount());
  setLocale("en");
});
