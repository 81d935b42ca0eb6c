import type { ChosenModel } from "./catalog";
import { type Empty, type Entries, entry } from "./entry";

/** The signed-in user. */
export type Me = {
  user_id: string;
  display_name?: string;
  email?: string;
  workspace_id?: string;
  /** What is switched on for this user, such as "local_exec". */
  features?: readonly string[];
};

/** The model that the account last worked with. */
export type LastChoice = ChosenModel;

export type ModelConfig = { last_choice?: LastChoice };

export const accountCalls = {
  "account.GetMe": entry<{ params: Empty; reply: Me }>("user_id"),
  "account.GetModelConfig": entry<{ params: Empty; reply: ModelConfig }>(),
  "account.SetAutoSourceFallback": entry<{ params: { enabled: boolean }; reply: ModelConfig }>(),
} satisfies Entries;
