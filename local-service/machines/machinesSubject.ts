/*
 * Joins the machines to the service: it creates one `Machines` per user, answers the machine
 * calls, and supplies the busy seed and a way to disturb machines. Operations first look the
 * machine up among the caller's own, which makes another user's id end in NOT_FOUND. Changes go
 * through `Machines.change`, and the log is put together by `execRecords` on each request.
 */
import type { Machine } from "@/core/contract/machine";
import { isoTime } from "../clock";
import type { Language } from "../language";
import { defineOperations } from "../operation";
import { invalid, optionalText, requiredText, wholeNumber } from "../params";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { seedBusyMachines } from "./busyMachines";
import { execRecords, sessionsOn } from "./execRecords";
import { CLOUD_NAME, Machines } from "./machines";

const PAGE = 50;

/**
 * Returns a copy with the translated name, so the stored machine stays the same for readers in
 * other languages.
 */
const namedIn =
  (language: Language) =>
  (machine: Machine): Machine =>
    machine.kind === "cloud_vm" ? { ...machine, name: CLOUD_NAME[language] } : machine;

const operations = defineOperations({
  "machine.GetMachine": ({ machines }, { user_id }, params, { language }) =>
    namedIn(language)(machines.of(user_id).get(requiredText(params, "machine_id"))),

  "machine.GetMachinePolicy": ({ machines }, { user_id }, params) =>
    machines.of(user_id).policyOf(requiredText(params, "machine_id")),

  "machine.ListExecRecords": (service, { user_id }, params) => {
    const machine = service.machines.of(user_id).get(requiredText(params, "machine_id"));
    const all = execRecords(service, user_id, machine);
    // The place is that of a record, so that new ones don't shift it.
    const cursor = optionalText(params, "cursor");
    // No cursor gives -1, so the slice below starts at 0. With the cursor at index 49 it starts at
    // 50.
    const last = all.findIndex(({ record_id }) => record_id === cursor);
    // A cursor that matches no record is refused; otherwise its -1 would quietly start again from
    // the first page.
    if (cursor && last < 0) throw invalid(params, "cursor");
    const rest = all.slice(last + 1);
    const items = rest.slice(0, wholeNumber(params, "limit", PAGE, 1));
    // The cursor is the last id handed out, and is left out when nothing remains: of 130 records,
    // the third page holds the last 30 and has none. The status counts cover the whole log, not
    // this page.
    return {
      items,
      next_cursor: rest.length > items.length ? items.at(-1)?.record_id : undefined,
      status: {
        exec_channels: sessionsOn(service, user_id, machine).filter(
          ({ state }) => state === "running",
        ).length,
        background_processes: all.filter(({ result }) => result === "running").length,
      },
    };
  },

  "machine.ListMachines": ({ machines }, { user_id }, _params, { language }) => ({
    machines: machines.of(user_id).all.map(namedIn(language)),
  }),

  "machine.RevokeMachine": ({ machines, clock }, { user_id }, params) => {
    const { machine_id, kind } = machines.of(user_id).get(requiredText(params, "machine_id"));
    if (kind === "cloud_vm") {
      throw new ServiceError("CONFLICT", { reason: "machine_not_revocable" });
    }
    const revoked_at = isoTime(clock.wall());
    // The machine stays in the list as revoked, and `checkReady` then treats it as not found.
    machines.of(user_id).change({ machine_id, status: "revoked", revoked_at });
  },
});

export const machinesSubject: Subject<{ machines: PerUser<Machines> }> = {
  create: ({ plan, clock }) => ({
    machines: new PerUser((userId) => new Machines(plan.of(userId), clock)),
  }),

  operations,

  seed: { busy: seedBusyMachines },

  troubles: {
    // Users without a machine of this id are unaffected, but "mch_cloud" reaches everyone's cloud
    // computer. A status set there wins over the one derived from the plan.
    machine({ accounts, machines }, fields: Machine) {
      for (const { user_id } of accounts.all) machines.of(user_id).change(fields);
    },
  },
};
