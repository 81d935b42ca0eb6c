import { Router } from "express";
import { defineOperations } from "../operation";
import { invalid, oneOf, requiredText } from "../params";
import type { Subject } from "../subject";
import { type Account, Accounts } from "./accounts";
import { Deletions } from "./deletions";
import { Gateway } from "./gateway";
import { gatewayRoutes } from "./gatewayRoutes";
import { ines, jonas, leila, mara } from "./people";
import { signInRoutes } from "./signInPage";
import { ServiceTokens } from "./tokens";

const LONGEST_NAME = 64;

const recordOf = ({ admitted: _, ...user }: Account) => user;

const operations = defineOperations({
  "account.GetMe": (_service, account) => recordOf(account),

  "account.UpdateProfile": ({ accounts }, account, params) => {
    const name = requiredText(params, "display_name").trim();
    if (!name || [...name].length > LONGEST_NAME) throw invalid(params, "display_name");
    return recordOf(accounts.rename(account.user_id, name) ?? account);
  },

  "account.DeleteAccount": (service, { user_id }, params) => {
    if (params.user_id !== user_id) throw invalid(params, "user_id");
    oneOf(params, "confirm", ["delete_account"]);
    const { accounts, deletions, gateway, tokens } = service;
    return {
      operation_id: deletions.begin(() => {
        accounts.remove(user_id);
        gateway.reject(user_id);
        tokens.reject(user_id);
      }),
    };
  },

  "account.GetDataDeletion": ({ deletions }, _account, params) => ({
    status: deletions.statusOf(requiredText(params, "operation_id")),
  }),
});

type State = {
  accounts: Accounts;
  tokens: ServiceTokens;
  gateway: Gateway;
  deletions: Deletions;
};

export const accountsSubject: Subject<State> = {
  create({ clock }) {
    const accounts = new Accounts();
    const tokens = new ServiceTokens(clock);
    const gateway = new Gateway(clock, accounts, tokens);
    return { accounts, tokens, gateway, deletions: new Deletions(clock) };
  },

  operations,

  routes: (service) => Router().use(gatewayRoutes(service), signInRoutes(service)),

  seed: {
    empty: ({ accounts }) => accounts.add(mara, jonas),
    busy: ({ accounts }) => accounts.add(mara, jonas, ines, leila),
    long: ({ accounts }) => accounts.add(mara, jonas),
  },

  troubles: {
    deletion({ deletions }, outcome: Deletions["outcome"]) {
      deletions.outcome = outcome;
    },
    rejectTokens({ tokens }, wanted: boolean) {
      if (wanted) tokens.rejectAll();
    },
    rejectSignIns({ gateway }, wanted: boolean) {
      if (wanted) gateway.rejectAll();
    },
    lifetimes({ gateway }, seconds: Partial<Gateway["lifetimes"]>) {
      Object.assign(gateway.lifetimes, seconds);
    },
  },
};
