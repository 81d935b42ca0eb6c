import { ownValue } from "@/core/ownValue";
import type { ZhEnMsg } from "@/core/pair";
import type { ModelRef, StatusPayload } from "./eventPayloads";
import type { ModelSwitchItem } from "./foldItem";

/** Who pays for a model, as the timeline names it. */
export const SOURCE_LABELS: Readonly<Record<string, string>> = {
  managed_quota_key: "Plus",
  gateway_issued: "Plus",
  user_api_key: "BYOK",
  user_subscription: "订阅",
};

/** For those of the labels that aren't the same in both languages. */
export const SOURCE_LABEL_MSGS: Readonly<Record<string, ZhEnMsg>> = {
  user_subscription: { zh: "订阅", en: "Subscription" },
};

const SWITCH_REASONS: ReadonlySet<unknown> = new Set([
  "user",
  "auto_fallback",
  "auto_fallback_restore",
]);

/** Why the model was switched; none for reasons not known here. */
export function switchReason(payload: StatusPayload): string | undefined {
  const reason = payload.model_switch?.reason;
  return SWITCH_REASONS.has(reason) ? reason : undefined;
}

export function modelSwitchItem(key: string, payload: StatusPayload): ModelSwitchItem | undefined {
  const change = payload.model_switch;
  const { from, to } = change ?? {};
  if (!change || to?.model === undefined) return undefined;

  const item: ModelSwitchItem = { kind: "mswitch", key, to: to.model };
  const reason = switchReason(payload);
  if (reason && reason !== "user") {
    item.reason = reason;
    if (from) item.from = modelRef(from);
    item.toRef = modelRef(to);
  }
  const { src, gid } = to;
  if (src) {
    item.source = ownValue(SOURCE_LABELS, src) ?? src;
    const sourceMsg = ownValue(SOURCE_LABEL_MSGS, src);
    if (sourceMsg) item.sourceMsg = sourceMsg;
  }
  if (gid && src === "user_subscription") item.sourceRef = gid;
  if (gid && src === "user_api_key") item.byokRef = gid;
  if (from?.model === to.model) item.sourceOnly = true;
  if (change.compacted !== undefined) item.compacted = change.compacted;
  if (change.compact_result) item.compactResult = change.compact_result;
  return item;
}

function modelRef({ model, src, gid }: ModelRef): ModelRef {
  const ref: ModelRef = { model };
  if (src) ref.src = src;
  if (gid) ref.gid = gid;
  return ref;
}
