import type { Account } from "./accounts";

/** Signs in by default. */
export const mara: Account = {
  user_id: "usr_mara",
  display_name: "Mara Lindqvist",
  email: "mara@example.com",
  workspace_id: "wsp_mara",
  login_methods: ["google"],
  features: ["local_exec"],
  admitted: true,
};

/** Has nothing yet in any scenario: a second user to change to. */
export const jonas: Account = {
  user_id: "usr_jonas",
  display_name: "Jonas Okafor",
  email: "jonas@example.com",
  workspace_id: "wsp_jonas",
  login_methods: ["email"],
  features: [],
  admitted: true,
};

/** Has no plan, so that her messages are held. */
export const ines: Account = {
  user_id: "usr_ines",
  display_name: "Ines Carvalho",
  email: "ines@example.com",
  workspace_id: "wsp_ines",
  login_methods: ["github"],
  features: ["local_exec"],
  admitted: true,
};

/** Has just bought the plan: her cloud computer is being set up. */
export const leila: Account = {
  user_id: "usr_leila",
  display_name: "Leila Haddad",
  email: "leila@example.com",
  workspace_id: "wsp_leila",
  login_methods: ["email"],
  features: [],
  admitted: true,
};
