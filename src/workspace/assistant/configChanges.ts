import type { ConfigFields, ScopeConfig } from "@/core/contract/config";
import { ReasoningEffortValues } from "@/core/contract/values/sessions";
import { textKey } from "@/i18n/textKey";
import { type KeyOrRaw, raw, toTranslate } from "./keyOrRaw";

/** Values of an action as texts, in the order in which the answer gave them. */
export type ActionPayload = Readonly<Record<string, string>>;

/** The only settings that an answer may change. */
export const CONFIG_KEYS = [
  "default_model",
  "reasoning_effort",
  "byok_fallback_to_platform",
] as const;

export type ConfigKey = (typeof CONFIG_KEYS)[number];

export type ConfigChange = {
  key: ConfigKey;
  /** Empty where nothing is set. */
  from: string;
  to: string;
};

export const CONFIG_LABEL: Readonly<Record<ConfigKey, string>> = {
  default_model: textKey("Default model"),
  reasoning_effort: textKey("Reasoning effort"),
  byok_fallback_to_platform: textKey("Fall back to platform quota when a key fails"),
};

const LONGEST_MODEL = 128;

const ALLOWED: Readonly<Record<ConfigKey, (value: string) => boolean>> = {
  default_model: (value) => value.trim() !== "" && value.length <= LONGEST_MODEL,
  reasoning_effort: (value) => ReasoningEffortValues.some((effort) => effort === value),
  byok_fallback_to_platform: (value) => value === "true" || value === "false",
};

/** What a payload changes, beside what is set now. Nothing if any key or value of it isn't allowed. */
export function configChanges(
  payload: ActionPayload,
  current?: ScopeConfig,
): readonly ConfigChange[] | undefined {
  const changes: ConfigChange[] = [];
  for (const [name, to] of Object.entries(payload)) {
    const key = CONFIG_KEYS.find((one) => one === name);
    if (!key || !ALLOWED[key](to)) return undefined;
    changes.push({ key, from: String(current?.[key] ?? ""), to });
  }
  return changes;
}

/** The changed fields as the configuration record holds them. */
export function applyChanges(changes: readonly ConfigChange[]): ConfigFields {
  return Object.fromEntries(
    changes.map(({ key, to }) => [key, key === "byok_fallback_to_platform" ? to === "true" : to]),
  );
}

/** How one side of a change is shown. */
export function valueKey(key: ConfigKey, value: string): KeyOrRaw {
  if (value === "") return toTranslate(textKey("Not set"));
  if (key !== "byok_fallback_to_platform") return raw(value);
  return toTranslate(value === "true" ? textKey("On") : textKey("Off"));
}
