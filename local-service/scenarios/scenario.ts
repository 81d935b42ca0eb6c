import type { Account } from "../accounts/accounts";
import type { LocalService } from "../localService";

export type Scenario = {
  /** The first signs in unless another is chosen. */
  people: readonly [Account, ...Account[]];
  /** Puts in what the first person has. */
  fill(service: LocalService, owner: Account): void;
};
