import type { ApiClient } from "../api/apiClient";
import type { ModelConfig } from "../contract/account";
import type { ModelChoiceGroup } from "../contract/catalog";
import { isRecord } from "../contract/outsideData";
import type { ZhEnMsg } from "../pair";

/** The order in which the service tries the sources that pay for models. */
export const FALLBACK_RULE_MSG: ZhEnMsg = {
  zh: "订阅 → 自带 Key → Plus",
  en: "Subscriptions → your keys → Plus",
};
export const AUTO_RESUME_FALLBACK_MSG: ZhEnMsg = {
  zh: "已自动换用新的模型来源，已继续",
  en: "Switched to a new model source automatically and continued",
};
export const FALLBACK_EXHAUSTED_MSG: ZhEnMsg = {
  zh: "所有来源的额度都用完了",
  en: "All your sources have hit their usage limits",
};

export const SET_AUTO_SOURCE_FALLBACK = "account.SetAutoSourceFallback";
/** The id of a message that goes on with a session after its source was switched begins so. */
export const AUTO_RESUME_FALLBACK_PREFIX = "wb_auto_resume_fallback_";

export type FallbackSource = { credential_source: string; group: string };

type Config = ModelConfig | undefined;

export const autoSourceFallbackOn = (config: Config): boolean =>
  config?.auto_source_fallback === true;

/** A service that can't do it doesn't name the setting. */
export const autoSourceFallbackSupported = (config: Config): boolean =>
  isRecord(config) && "auto_source_fallback" in config;

export function autoSourceFallbackOf(config: Config): { auto_source_fallback?: boolean } {
  const on = config?.auto_source_fallback;
  return typeof on === "boolean" ? { auto_source_fallback: on } : {};
}

export function fallbackOrderOf(config: Config): FallbackSource[] | undefined {
  const order: unknown = config?.fallback_order;
  if (!Array.isArray(order)) return undefined;
  return order.filter(
    (source): source is FallbackSource =>
      isRecord(source) &&
      typeof source.credential_source === "string" &&
      typeof source.group === "string",
  );
}

export function setAutoSourceFallback(
  call: ApiClient["call"],
  enabled: boolean,
): Promise<ModelConfig> {
  return call(SET_AUTO_SOURCE_FALLBACK, { enabled });
}

/** What a chat says when the service has changed who pays: a switch away, or back. */
export function autoFallbackNoticeMsg(reason: string, from: string, to: string): ZhEnMsg {
  return reason === "auto_fallback"
    ? {
        zh: `${from} 额度已用完，已换用 ${to}`,
        en: `${from} hit its usage limit. Switched to ${to}`,
      }
    : {
        zh: `${from} 额度已恢复，已切回`,
        en: `${from}’s usage limit has reset. Switched back`,
      };
}

/** The source that a message goes out with when nobody has chosen one. */
export function defaultSendGroup(
  groups: readonly ModelChoiceGroup[] | undefined,
): ModelChoiceGroup | undefined {
  const usable = groups?.filter(({ models }) => models && models.length > 0) ?? [];
  return usable.find(({ is_default_source }) => is_default_source) ?? usable[0];
}
