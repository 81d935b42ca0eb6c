/** The signed-in user's account as "account.GetMe" tells of it. */
export type Me = {
  user_id: string;
  display_name?: string;
  email?: string;
  workspace_id?: string;
  features?: readonly string[];
};

/** The model that the account last worked with. */
export type LastChoice = {
  harness?: string;
  model?: string;
  reasoning_effort?: string;
  credential_source?: string;
  subscription_provider?: string;
  source_ref?: string;
};
