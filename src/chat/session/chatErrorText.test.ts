import { afterEach, expect, test } from "vitest";
import { ApiError } from "@/core/api/errors";
import { CLOUD_UNAVAILABLE_KEY } from "@/data/plan/planError";
import { setLocale } from "@/i18n/locale";
import { translatorFor } from "@/i18n/translator";
import { chatErrorText, messageErrorText, outboxFailText } from "./chatErrorText";

afterEach(() => setLocale("en"));

test("only of a message does a missing plan say that it hasn’t started; any other failure has one text", () => {
  setLocale("en");
  const refused = new ApiError("PLAN_REQUIRED", "需要 Plus", 402);
  expect(messageErrorText(refused)).toBe(CLOUD_UNAVAILABLE_KEY);
  expect(chatErrorText(refused)).toBe("Get Plus to run this");
  for (const textOf of [messageErrorText, chatErrorText]) {
    expect(textOf(new Error("no such file"))).toBe("no such file");
  }
  setLocale("zh-CN");
  expect(messageErrorText(refused)).toMatch(/^云主机/);
  expect(chatErrorText(refused)).toBe("需要 Plus");
});

test("an unsent message says why in the reader's language", () => {
  const [en, zh] = [translatorFor("en"), translatorFor("zh-CN")];
  const errorMsg = { zh: "网络断了", en: "The network is gone" };
  const entry = { errorMsg, errorText: "网络断了" };
  expect(outboxFailText(entry, en)).toBe(errorMsg.en);
  expect(outboxFailText(entry, zh)).toBe(errorMsg.zh);
  expect(outboxFailText({ ...entry, errorCode: "ENTITLEMENT_REQUIRED" }, en)).toBe(
    CLOUD_UNAVAILABLE_KEY,
  );
  expect(outboxFailText({}, en)).toBe("Not sent");
});
