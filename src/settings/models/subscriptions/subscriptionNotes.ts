import { ownValue } from "@/core/ownValue";
import { textKey } from "@/i18n/textKey";

type SubscriptionNotes = {
  /** Their names are the provider's in every language. */
  plans: string;
  /** For `t`. */
  use: string;
  /** What alone runs on such a subscription, for `t`. */
  only?: string;
};

const SUBSCRIPTION_NOTES: Readonly<Record<string, SubscriptionNotes>> = {
  chatgpt: { plans: "Plus · Pro · Business", use: textKey("Codex runs on this plan") },
  claude: {
    plans: "Pro · Max · Team",
    use: textKey("Only Radiza Duze runs on this plan"),
    only: textKey("Radiza Duze only"),
  },
};

export const notesOn = (provider = "") => ownValue(SUBSCRIPTION_NOTES, provider);
