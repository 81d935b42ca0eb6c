import { mara } from "../accounts/people";
import type { LocalService } from "../localService";

export function seedBusyModels(service: LocalService): void {
  const models = service.models.of(mara.user_id);
  models.sources = [
    {
      source: "user_subscription",
      source_ref: "sub_claude",
      provider: "claude",
      vendor: "anthropic",
      plan_label: "Pro",
      account_hint: "mara@example.com",
    },
    {
      source: "user_subscription",
      source_ref: "sub_chatgpt",
      provider: "chatgpt",
      vendor: "openai",
      label: "ChatGPT at work",
      plan_label: "Team",
    },
    {
      source: "user_api_key",
      source_ref: "key_studio",
      vendor: "anthropic",
      label: "Studio key",
      account_hint: "…4f2a",
    },
  ];
  models.subscriptions = [
    {
      account_id: "sub_claude",
      name: "Claude",
      provider: "claude",
      plan_label: "Pro",
      account_hint: "mara@example.com",
      state: "active",
    },
    {
      account_id: "sub_chatgpt",
      name: "ChatGPT at work",
      provider: "chatgpt",
      plan_label: "Team",
      state: "active",
    },
    { account_id: "sub_copilot", name: "Copilot", provider: "copilot", state: "needs_reauth" },
  ];
  models.lastChoice = {
    harness: "claude_code",
    model: "claude-sonnet-5",
    reasoning_effort: "medium",
    credential_source: "managed_quota_key",
  };
}
