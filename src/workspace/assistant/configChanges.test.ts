import { expect, test } from "vitest";
import { putConfigBody } from "@/data/account/userConfig";
import { translatorFor } from "@/i18n/translator";
import { applyChanges, configChanges, valueKey } from "./configChanges";
import { shownText } from "./keyOrRaw";

const english = translatorFor("en");

test("a change stands beside what is set now, and leaves everything else as it is", () => {
  const record = { version: 7, updated_at: "now", byok_fallback_to_platform: false, tone: "dry" };
  const payload = { reasoning_effort: "high", byok_fallback_to_platform: "true" };
  const changes = configChanges(payload, record) ?? [];
  const lines = changes.map(({ key, from, to }) =>
    [from, to].map((value) => shownText(valueKey(key, value), english)).join(" → "),
  );
  expect(lines).toEqual(["Not set → high", "Off → On"]);
  expect(putConfigBody("usr_mara", record, applyChanges(changes))).toEqual({
    scope: "user",
    scope_id: "usr_mara",
    tone: "dry",
    reasoning_effort: "high",
    byok_fallback_to_platform: true,
    expected_version: 7,
  });
});
