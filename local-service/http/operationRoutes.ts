/*
 * Turns the public operations of the catalogue, except those over a web socket, into Express
 * routes. A call waits out its time on the line, is tied to an account by its bearer token, has
 * its parameters merged, and then runs its operation, through the idempotency store when it brings
 * a key. Trouble asked for in advance strikes before or after the effect. The reply goes out as
 * JSON or as an empty 204.
 */
import { type RequestHandler, Router } from "express";
import {
  clientOperations,
  type OperationSpec,
  pendingOperations,
} from "@/core/contract/operations";
import { isRecord } from "@/core/contract/outsideData";
import type { Account } from "../accounts/accounts";
import type { LocalService } from "../localService";
import type { Caller } from "../operation";
import type { Params } from "../params";
import { ServiceError } from "../serviceError";
import { sparse } from "../sparse";
import { builtOperations } from "../subjects";
import { bearerOf } from "./bearer";
import { languageOf } from "./page";
import { meetTrouble, ProvokedFailure, sendFailure, underWay } from "./provoked";
import { bySpecificity, routePath } from "./routePath";

/** Every operation of the catalogue, under its method and path. */
export function operationRoutes(service: LocalService): Router {
  const router = Router({ caseSensitive: true });
  const notBuilt = new Set<string>();
  // Express takes the first route that matches, so the more specific paths have to be registered
  // first. The filter yields a new array, which the sort may reorder freely.
  const operations = [...clientOperations.values(), ...pendingOperations.values()]
    .filter(({ webSocket, exposure }) => !webSocket && exposure === "public")
    .sort(bySpecificity);

  const perform = async (spec: OperationSpec, account: Account, params: Params, caller: Caller) => {
    const operation = builtOperations.get(spec.id);
    if (operation) return operation(service, account, params, caller);
    // Logged at the first call of an operation; later calls fail the same way without a further
    // line.
    if (!notBuilt.has(spec.id)) service.log(`Not built yet: ${spec.id}`);
    notBuilt.add(spec.id);
    const details = { reason: "not_built", operation: spec.id };
    throw new ServiceError("NOT_IMPLEMENTED", details, `本地服务还没有实现 ${spec.id}`);
  };

  const answer = (spec: OperationSpec): RequestHandler => {
    return async (request, response) => {
      await underWay(service);
      const token = bearerOf(request);
      const account = accountOf(service, token);
      const body = isRecord(request.body) ? request.body : {};
      // Later spreads win: a value in the path beats the same name in the body, and the body beats
      // the query.
      const params = { ...request.query, ...body, ...request.params };
      const trouble = service.trouble.takeCall(spec.id, params);
      let met = false;
      // Called from two places, but the flag lets the trouble strike once per request.
      const meet = async () => {
        if (met) return;
        met = true;
        await meetTrouble(service, trouble);
      };
      const work = async () => {
        // Failing here leaves no effect, and the key is forgotten, so a retry does the work. With
        // afterEffect the work is done and its answer kept before the failure, so a retry with the
        // key gets that answer.
        if (!trouble?.afterEffect) await meet();
        return perform(spec, account, params, {
          origin: `${request.protocol}://${request.host}`,
          appOrigin: request.get("Origin"),
          deviceId: service.tokens.deviceOf(token),
          language: languageOf(request),
        });
      };
      const key = request.get("Idempotency-Key");
      try {
        // Account and operation are part of the stored key, so two users or two operations can use
        // the same Idempotency-Key without a clash.
        const reply = await (key === undefined
          ? work()
          : service.idempotency.run(
              JSON.stringify([account.user_id, spec.id, key]),
              JSON.stringify(params),
              work,
            ));
        // A repeat does no work, yet what is to go wrong with it still does.
        await meet();
        if (reply === undefined) response.status(204).end();
        else response.json(sparse(reply));
      } catch (error) {
        if (!(error instanceof ProvokedFailure)) throw error;
        sendFailure(response, error.failure);
      }
    };
  };

  for (const spec of operations) {
    router[methodOf(spec)](routePath(spec.path), answer(spec));
  }
  return router;
}

type Method = "get" | "post" | "put" | "patch" | "delete";

const methodOf = (spec: OperationSpec) => spec.method.toLowerCase() as Method;

function accountOf(service: LocalService, token: string | undefined): Account {
  const userId = service.tokens.userOf(token);
  const account = userId === undefined ? undefined : service.accounts.find(userId);
  if (!account) throw new ServiceError("UNAUTHENTICATED");
  return account;
}
