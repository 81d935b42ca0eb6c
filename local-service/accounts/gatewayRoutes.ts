/*
 * Puts the account gateway's operations behind POST routes under /call and turns their outcomes
 * into JSON. Each route gives a path, a name for the trouble switches and the work to do; the
 * shared handler runs the work, brings in any trouble set for that name, and writes a refusal or
 * provoked failure as { error: code }. Who is asking comes from the bearer token, which some
 * routes read as the outside sign-in's and one hands to the gateway as it is.
 */
import { type Request, type RequestHandler, Router } from "express";
import { isRecord } from "@/core/contract/outsideData";
import { bearerOf } from "../http/bearer";
import { parseBody } from "../http/parseBody";
import { meetTrouble, ProvokedFailure, sendFailure, underWay } from "../http/provoked";
import type { LocalService } from "../localService";
import type { Params } from "../params";
import { GatewayRefusal } from "./gateway";

/** A token of the outside sign-in names its user, as in "clerk_usr_mara". */
const CLERK_TOKEN = /\bclerk_(.+)$/;

/** The account gateway's calls. Trouble switches know them by the names given here. */
export function gatewayRoutes(service: LocalService): Router {
  const { gateway, accounts } = service;
  const router = Router();

  const call = (
    path: string,
    nameOf: (body: Params) => string,
    work: (body: Params, request: Request) => unknown,
  ) => {
    const handler: RequestHandler = async (request, response) => {
      // A body that isn't a record becomes an empty one, so nameOf and work can read fields
      // without checking first.
      const body = isRecord(request.body) ? request.body : {};
      const trouble = service.trouble.takeCall(nameOf(body));
      try {
        // If this throws, the work never runs and nothing has changed.
        if (!trouble?.afterEffect) await meetTrouble(service, trouble);
        const reply = work(body, request);
        await underWay(service);
        // Here the work is already done, so a failure leaves its effect in place: a rotation has
        // happened although the client never sees the new tokens.
        if (trouble?.afterEffect) await meetTrouble(service, trouble);
        response.json(reply);
      } catch (error) {
        if (error instanceof GatewayRefusal) {
          response.status(error.status).json({ error: error.error });
        } else if (error instanceof ProvokedFailure) {
          const { body: failed } = error.failure;
          sendFailure(response, error.failure, failed && { error: failed.code });
        } else throw error;
      }
    };
    router.post(`/call/${path}`, parseBody, handler);
  };

  // From "clerk_usr_mara" the pattern takes "usr_mara", which must be a known account. A missing
  // token, another form or an unknown user all end in the same 401.
  const clerkUser = (request: Request) => {
    const userId = CLERK_TOKEN.exec(bearerOf(request) ?? "")?.[1];
    const account = userId === undefined ? undefined : accounts.find(userId);
    if (!account) throw new GatewayRefusal(401, "unauthorized");
    return account.user_id;
  };

  call(
    "usr/desktop/authorize",
    () => "gateway.Authorize",
    (body, request) => ({
      success: true,
      data: { code: gateway.authorize(clerkUser(request), body) },
    }),
  );
  call(
    "usr/clerk/bootstrap",
    () => "gateway.Bootstrap",
    (_body, request) => ({ success: clerkUser(request) !== undefined }),
  );
  // Any grant type but "refresh_token" goes by the name of Redeem, even one that the work then
  // refuses with 400.
  call(
    "desktop/token",
    (body) => (body.grant_type === "refresh_token" ? "gateway.Rotate" : "gateway.Redeem"),
    (body) => {
      if (body.grant_type === "refresh_token") return gateway.rotate(body);
      if (body.grant_type === "authorization_code") return gateway.redeem(body);
      throw new GatewayRefusal(400, "unsupported_grant_type");
    },
  );
  call(
    "usr/workbench/token",
    () => "gateway.Exchange",
    (body, request) => gateway.exchange(bearerOf(request), body.audience),
  );
  call(
    "desktop/revoke",
    () => "gateway.Revoke",
    (body) => {
      gateway.revoke(String(body.token));
      return { success: true };
    },
  );
  return router;
}
