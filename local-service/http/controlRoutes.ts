import express, { Router } from "express";
import { isRecord } from "@/core/contract/outsideData";
import type { Holdings } from "../accounts/holdings";
import type { LocalService } from "../localService";
import type { CallTrouble, EventTrouble } from "../trouble";

type Switch = {
  call?: CallTrouble;
  event?: EventTrouble;
  /** Closes every socket. */
  close?: { code: number; reason?: string };
  /** The open sockets fall silent. */
  silence?: boolean;
  /** An error frame on every socket. */
  error?: { code: string; session_id?: string };
  rejectTokens?: boolean;
  rejectSignIns?: boolean;
  lifetimes?: { gateway?: number; service?: number };
  sites?: { primary?: object; fallback?: object };
  /** What every account has from now on, such as a quota that is used up. */
  holdings?: Partial<Holdings>;
  pauseQueues?: boolean;
};

/** What tests and demos ask of the service beside what an app asks. See the README. */
export function controlRoutes(service: LocalService): Router {
  const { accounts, gateway, hub, tokens, trouble } = service;
  const router = Router();
  const json = express.json();

  router.get("/local", (_request, response) => {
    response.json({
      accounts: accounts.all,
      sockets: hub.size,
      acks: Object.fromEntries(hub.acks),
      revoked: gateway.revoked,
    });
  });

  router.post("/local/token", json, (request, response) => {
    const userId = request.body?.user_id ?? accounts.all[0]?.user_id;
    response.json({ ...gateway.serviceToken(userId), user_id: userId });
  });

  router.post("/local/trouble", json, (request, response) => {
    const wanted: Switch = isRecord(request.body) ? request.body : {};
    if (wanted.call) trouble.call(wanted.call);
    if (wanted.event) trouble.event(wanted.event);
    if (wanted.rejectTokens) tokens.rejectAll();
    if (wanted.rejectSignIns) gateway.rejectAll();
    if (wanted.silence) hub.silence();
    if (wanted.error) hub.fail(wanted.error);
    if (wanted.close) hub.closeAll(wanted.close.code, wanted.close.reason);
    Object.assign(gateway.lifetimes, wanted.lifetimes);
    Object.assign(service.sites.primary, wanted.sites?.primary);
    Object.assign(service.sites.fallback, wanted.sites?.fallback);
    for (const { user_id } of accounts.all) {
      if (wanted.holdings) service.holdings.give(user_id, wanted.holdings);
      if (wanted.pauseQueues === undefined) continue;
      for (const session of service.sessions.ownedBy(user_id)) {
        service.agent.pauseQueue(session, wanted.pauseQueues);
      }
    }
    response.status(204).end();
  });

  router.delete("/local/trouble", (_request, response) => {
    trouble.clear();
    response.status(204).end();
  });
  return router;
}
