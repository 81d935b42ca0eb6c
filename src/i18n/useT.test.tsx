import { render } from "@testing/render";
import { act } from "react";
import { expect, onTestFinished, test } from "vitest";
import { setLocale } from "./locale";
import type { Translator } from "./translator";
import { useT } from "./useT";

function Title({ onDraw }: { onDraw(t: Translator["t"]): void }) {
  const { t } = useT();
  onDraw(t);
  return t("Untitled session");
}

test("a mounted view changes its texts with the language, and draws only then", async () => {
  onTestFinished(() => setLocale("en"));
  const drawnWith: Translator["t"][] = [];
  const { host } = await render(<Title onDraw={(t) => drawnWith.push(t)} />);
  expect(host.textContent).toBe("Untitled session");
  await act(async () => setLocale("en"));
  expect(drawnWith).toHaveLength(1);
  await act(async () => setLocale("zh-CN"));
  expect(host.textContent).toBe("未命名会话");
  // What is memoised on these functions must not outlive the language.
  expect(new Set(drawnWith).size).toBe(2);
});
