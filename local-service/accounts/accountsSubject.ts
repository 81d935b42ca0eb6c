import { Router } from "express";
import { defineOperations } from "../operation";
import type { Subject } from "../subject";
import { Accounts } from "./accounts";
import { Gateway } from "./gateway";
import { gatewayRoutes } from "./gatewayRoutes";
import { ines, jonas, mara } from "./people";
import { signInRoutes } from "./signInPage";
import { ServiceTokens } from "./tokens";

const operations = defineOperations({
  "account.GetMe": (_service, { admitted: _, ...user }) => user,
});

type State = { accounts: Accounts; tokens: ServiceTokens; gateway: Gateway };

export const accountsSubject: Subject<State> = {
  create({ clock }) {
    const accounts = new Accounts();
    const tokens = new ServiceTokens(clock);
    return { accounts, tokens, gateway: new Gateway(clock, accounts, tokens) };
  },

  operations,

  routes: (service) => Router().use(gatewayRoutes(service), signInRoutes(service)),

  seed: {
    empty: ({ accounts }) => accounts.add(mara, jonas),
    busy: ({ accounts }) => accounts.add(mara, jonas, ines),
    long: ({ accounts }) => accounts.add(mara, jonas),
  },

  troubles: {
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
