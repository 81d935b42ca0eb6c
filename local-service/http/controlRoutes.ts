import express, { Router } from "express";
import { fieldsOf } from "@/core/contract/outsideData";
import type { LocalService } from "../localService";
import { ServiceError } from "../serviceError";
import { joinTables, type TroubleSwitches } from "../subject";
import { subjects } from "../subjects";
import type { CallTrouble } from "../trouble";

/** Belongs to no subject: it can meet the calls of any. */
const callSwitch: TroubleSwitches = {
  call: ({ trouble }, wanted: CallTrouble) => trouble.call(wanted),
};

const switches = joinTables([callSwitch, ...subjects.map(({ troubles }) => troubles)]);

/** What tests and demos ask of the service beside what an app asks. See the README. */
export function controlRoutes(service: LocalService): Router {
  const { accounts, gateway, hub, reports, trouble } = service;
  const router = Router();
  const json = express.json();

  router.get("/local", (_request, response) => {
    response.json({
      accounts: accounts.all,
      sockets: hub.size,
      acks: Object.fromEntries(hub.acks),
      revoked: gateway.revoked,
      reports,
    });
  });

  router.post("/local/token", json, (request, response) => {
    const userId = request.body?.user_id ?? accounts.all[0]?.user_id;
    response.json({ ...gateway.serviceToken(userId), user_id: userId });
  });

  router.post("/local/trouble", json, (request, response) => {
    const wanted = fieldsOf(request.body);
    const unknown = Object.keys(wanted).find((name) => !switches.has(name));
    if (unknown !== undefined) {
      throw new ServiceError("INVALID_ARGUMENT", { field: unknown, known: [...switches.keys()] });
    }
    for (const [name, apply] of switches) {
      const value = wanted[name];
      // Values go in unchecked, so that a test can make the service send something odd.
      if (value !== undefined && value !== null) apply(service, value as never);
    }
    response.status(204).end();
  });

  router.delete("/local/trouble", (_request, response) => {
    trouble.clear();
    response.status(204).end();
  });
  return router;
}
