/*
 * Fills the busy scenario with what can pay for Mara's models: a plan key, three API keys of her
 * own, three subscriptions and the last choice she made. The parts are written straight into her
 * models, and the reset times are set relative to the service clock.
 */
import { mara } from "../accounts/people";
import { DAY, HOUR, isoTime } from "../clock";
import type { LocalService } from "../localService";

export function seedBusyModels(service: LocalService): void {
  const models = service.models.of(mara.user_id);
  // Takes an offset into the future: 2.4 hours gives a reset 2 hours and 24 minutes from now.
  const from = (ms: number) => isoTime(service.clock.wall() + ms);

  models.planKey.update({
    models: [
      "claude-sonnet-5",
      "claude-opus-5",
      "claude-opus-5-long",
      "claude-haiku-5",
      "gpt-6",
      "gpt-6-mini",
      "gemini-4-pro",
      "deepseek-v5",
      "glm-6",
    ],
  });

  // Assigned directly instead of through `add`, which would refuse the plain http address of the
  // workshop key. The rules that `add` checks, such as an assistant model being in its key's list,
  // must be kept by hand here.
  models.keys.all = [
    {
      byok_id: "key_studio",
      credential_ref: "cred_studio",
      label: "Studio key",
      base_url: "https://api.anthropic.com",
      masked_key: "…4f2a",
      models: ["claude-sonnet-5", "claude-opus-5", "claude-haiku-5"],
    },
    {
      byok_id: "key_gateway",
      credential_ref: "cred_gateway",
      label: "OpenRouter",
      base_url: "https://openrouter.ai/api/v1",
      masked_key: "…c81e",
      models: [
        "google/gemini-4-flash",
        "mistralai/mistral-large-4",
        "meta-llama/llama-5-maverick-instruct",
      ],
      assistant_model: "google/gemini-4-flash",
    },
    {
      byok_id: "key_workshop",
      credential_ref: "cred_workshop",
      label: "Workshop server",
      base_url: "http://192.168.1.20:8080/v1",
      base_url_private: true,
      masked_key: "…7d03",
      models: ["studio-labels-2"],
    },
  ];
  // The other two keys have no vendor entry, so the case where none was said is present too.
  models.keys.vendors.set("key_studio", "anthropic");

  models.accounts.add({
    account_id: "sub_claude",
    name: "Claude",
    provider: "claude",
    plan_label: "Pro",
    account_hint: "mara@example.com",
  });
  // One window is far from its limit and one, at 86 percent, already carries a warning.
  models.accounts.rateWindows.set("sub_claude", [
    { kind: "five_hour", used_percent: 34, status: "allowed", resets_at: from(2.4 * HOUR) },
    { kind: "seven_day", used_percent: 86, status: "allowed_warning", resets_at: from(3 * DAY) },
  ]);
  models.accounts.add({
    account_id: "sub_chatgpt",
    name: "ChatGPT at work",
    provider: "chatgpt",
    plan_label: "Team",
  });
  models.accounts.rateWindows.set("sub_chatgpt", [
    { kind: "five_hour", used_percent: 8, status: "allowed", resets_at: from(4 * HOUR) },
    { kind: "seven_day", used_percent: 41, status: "allowed", resets_at: from(5 * DAY) },
  ]);
  // Has to be signed in again, and has no rate windows, unlike the two accounts above.
  models.accounts.add({
    account_id: "sub_chatgpt_home",
    name: "ChatGPT",
    provider: "chatgpt",
    plan_label: "Plus",
    account_hint: "mara.lindqvist@example.com",
    state: "needs_reauth",
  });

  // The model has to be one from the plan key's list above, since that is the source chosen with
  // it.
  models.lastChoice = {
    harness: "claude_code",
    model: "claude-sonnet-5",
    reasoning_effort: "medium",
    credential_source: "managed_quota_key",
  };
}
