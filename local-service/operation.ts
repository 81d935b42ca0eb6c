import type { Account } from "./accounts/accounts";
import type { LocalService } from "./localService";
import type { Params } from "./params";

/**
 * Does what one operation of the catalogue asks and gives its reply; nothing stands for an empty
 * one. A refusal is thrown as a `ServiceError`. `origin` is where the caller reached the service,
 * for replies that hold an address.
 */
export type Operation = (
  service: LocalService,
  account: Account,
  params: Params,
  origin: string,
) => unknown;

export type Operations = Readonly<Record<string, Operation>>;

export const defineOperations = (operations: Operations) => operations;
