import { afterEach, expect, test } from "vitest";
import { ApiError } from "@/core/api/errors";
import { CLOUD_UNAVAILABLE_KEY } from "@/data/plan/planError";
import { setLocale } from "@/i18n/locale";
import { translatorFor } from "@/i18n/translator";
import { chatErrorText, outboxFailText } from "./chatErrorText";

afterEach(() => setLocale("en"));

test("a missing plan reads the same, whatever the service says of it; any other failure has its own text", () => {
  const body = { code: "ENTITLEMENT_REQUIRED", details: { reason: "expired" } };
  const refusals = [
    new ApiError("PLAN_REQUIRED", "需要 Plus", 402),
    new ApiError("ENTITLEMENT_REQUIRED", "订阅已过期", 402, body),
  ];
  setLocale("en");
  for (const refusal of refusals) expect(chatErrorText(refusal)).toBe(CLOUD_UNAVAILABLE_KEY);
  expect(chatErrorText(new Error("no such file"))).toBe("no such file");
  setLocale("zh-CN");
  for (const refusal of refusals) expect(chatErrorText(refusal)).toMatch(/^云主机/);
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
