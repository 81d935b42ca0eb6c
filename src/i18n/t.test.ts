/*
 * Exercises the translation functions against the shared current language, which `setLocale`
 * switches during a test. Texts are read anew after each switch, since `t` and its companions look
 * the language up on every call.
 */
import { afterEach, expect, test, vi } from "vitest";
import { toApiError } from "@/core/api/errors";
import { getLocale, onLocaleChange, setLocale } from "./locale";
import { errText, t, tf, zhEn } from "./t";
import { normalizeZh } from "./zhTerms";

// The language outlives a test, so each one has to hand English on to the next.
afterEach(() => setLocale("en"));

test("texts follow the language, whichever way they are kept", () => {
  const failure = toApiError(404, { code: "NOT_FOUND", message: "项目不存在" });
  const texts = () => [t("Untitled session"), zhEn({ zh: "好", en: "Good" }), errText(failure)];
  expect(texts()).toEqual(["Untitled session", "Good", "This item doesn’t exist or was deleted"]);
  setLocale("zh-CN");
  expect(texts()).toEqual(["未命名会话", "好", "项目不存在"]);
});

test("a text without an entry stays English but still gets its brand", () => {
  setLocale("zh-CN");
  expect(t("Ask {brand} on {product}")).toBe("Ask Corvane on Corvane Cloud");
  expect(t("constructor")).toBe("constructor");
});

test("placeholders are filled by name, and only those with a value", () => {
  // A value goes in literally: "$&" isn't taken as a replacement pattern, and braces inside it
  // aren't filled again. Zero counts as a value, while the inherited `toString` doesn't.
  const values = { n: 0, name: "$& {n} {brand}" };
  expect(tf("{name}: {n} of {total} {toString}", values)).toBe(
    "$& {n} {brand}: 0 of {total} {toString}",
  );
});

test("one term is shown for one thing", () => {
  expect(normalizeZh("云电脑连着云电脑")).toBe("云主机连着云主机");
});

test("listeners hear every change, also while others come and go", () => {
  const added = vi.fn();
  // Removes itself while being called; the listeners after it must still hear that change.
  const stops = [onLocaleChange(() => stops[0]?.())];
  const seen: string[] = [];
  stops.push(
    onLocaleChange(() => seen.push(getLocale())),
    onLocaleChange(() => stops.push(onLocaleChange(added))),
  );
  setLocale("zh-CN");
  // `setLocale` walks a copy of the listeners, so one added during a change first hears the next.
  expect(added).not.toHaveBeenCalled();
  setLocale("zh-CN");
  expect(seen).toEqual(["zh-CN", "zh-CN"]);
  for (const stop of stops) stop();
});
