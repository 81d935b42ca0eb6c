/*
 * Changes what a session runs with: its model, its radazevid flag and its permission mode. The
 * preview and the switch share plannedSwitch, so the compaction that one reports is the same that
 * the other wants confirmed. Those two and the radazevid flag need a session at rest, while the
 * permission mode may change under a working agent. Refusals come before the first write, so a
 * refused call leaves the record and the log as they were.
 */
import type { ParamsOf } from "@/core/contract/calls";
import type { ChosenModel } from "@/core/contract/catalog";
import type { Session } from "@/core/contract/session";
import { PermissionModeValues } from "@/core/contract/values/sessions";
import type { Account } from "../accounts/accounts";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { flag, invalid, oneOf, type Params, requiredText, type Sent } from "../params";
import { ServiceError } from "../serviceError";

/** No model is changed under an agent at work, nor in a session that is put away. */
const NO_SWITCH = new Set(["queued", "starting", "running", "waiting", "archived"]);
/** Tokens of the summary that takes the place of a compacted conversation. */
const SUMMARY_TOKENS = 12_000;
/** The modes that a machine's cap leaves. */
const UNDER_CAP: Readonly<Record<string, readonly string[]>> = {
  default: ["ask"],
  auto: ["ask", "auto"],
};

function restingSession(
  { sessions }: LocalService,
  account: Account,
  params: Params<"session_id">,
) {
  const session = sessions.get(account.user_id, requiredText(params, "session_id"));
  if (NO_SWITCH.has(session.state)) throw new ServiceError("CONFLICT");
  return session;
}

/**
 * Works out the switch without writing to the session, so that the preview can use it as well.
 */
function plannedSwitch(
  service: LocalService,
  account: Account,
  params: Sent<ParamsOf<"session.PreviewSwitchModel">>,
) {
  const session = restingSession(service, account, params);
  // Called for its check alone: newSession uses requested without a model, but a switch has to
  // name one.
  requiredText(params, "model");
  const { harness, context_tokens } = session.record;
  const to = service.models.of(account.user_id).requested(String(harness), params);
  // With 150,000 tokens in context, a window of 128,000 needs compacting and one of 150,000
  // doesn't. A model without a stated window counts as unlimited.
  return {
    session,
    ...to,
    compact: Number(context_tokens) > (to.model.context_window ?? Number.POSITIVE_INFINITY),
  };
}

const modelRef = (fields: ChosenModel) => ({
  model: fields.model,
  src: fields.credential_source,
  gid: fields.source_ref,
});

/** What a session runs with, and what its agent may do unasked. */
export const choiceOperations = defineOperations({
  "session.PreviewSwitchModel": (service, account, params) => ({
    compact_needed: plannedSwitch(service, account, params).compact,
  }),

  "session.SwitchModel": (service, account, params) => {
    const { session, model, fields, compact } = plannedSwitch(service, account, params);
    if (compact && !flag(params, "confirm_compact")) throw invalid(params, "confirm_compact");
    // The old model has to be read here, before switch replaces it in the record.
    const [from, to] = [modelRef(session.record), modelRef(fields)];
    // Another effort alone is nothing to tell of in the conversation.
    if (from.model !== to.model || from.src !== to.src || from.gid !== to.gid) {
      const compact_result = compact ? "done" : "skipped";
      service.sessions.append(session, "status", {
        status: "model_switched",
        model_switch: { from, to, reason: "user", compacted: compact, compact_result },
      });
    }
    const changed: Partial<Session> = { ...fields };
    // The next plan then compares 12,000 with the window, not the size before compaction.
    if (compact) changed.context_tokens = SUMMARY_TOKENS;
    if (!model.radazevid_available) changed.radazevid = false;
    // This also raises control_epoch by one, so a message sent with the earlier epoch is refused
    // as STALE_EPOCH.
    service.sessions.switch(session, changed);
    return session.record;
  },

  "session.SetRadazevid": (service, account, params) => {
    const session = restingSession(service, account, params);
    const enabled = flag(params, "enabled");
    const { harness, model } = session.record;
    const models = service.models.of(account.user_id);
    // Only turning it on depends on the model; turning it off works with whichever one is set.
    if (enabled && !models.requested(String(harness), { model }).model.radazevid_available) {
      throw invalid(params, "enabled");
    }
    service.sessions.change(session, { radazevid: enabled });
    return session.record;
  },

  "session.SetPermissionMode": ({ sessions }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    // A cap of "auto" leaves ask and auto; a cap without an entry, such as "full", leaves every
    // mode.
    const allowed = UNDER_CAP[String(session.record.permission_cap)] ?? PermissionModeValues;
    const mode = oneOf(params, "permission_mode", allowed);
    if (mode === "full" && !flag(params, "confirm_full_access")) {
      throw invalid(params, "confirm_full_access");
    }
    if (session.state === "archived") throw new ServiceError("CONFLICT");
    sessions.change(session, { permission_mode: mode });
    return session.record;
  },
});
