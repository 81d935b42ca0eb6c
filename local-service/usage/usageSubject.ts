/*
 * Keeps count of the tokens that each user's turns take, and answers queries about them.
 * `countTurns` listens to the sessions, prices a turn once it completes and adds it to the `Usage`
 * of the session's owner. `usage.Query` reads the same store: it settles the time range, turns the
 * name in `group_by` into a grouping function and leaves the summing to `report`. A turn counts
 * only if the listener saw it begin as well as complete.
 */
import { fieldsOf } from "@/core/contract/outsideData";
import type { Session } from "@/core/contract/session";
import type { UsageGroupByValues } from "@/core/contract/values/usage";
import { DAY, HOUR } from "../clock";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { invalid, optionalText, optionalTime } from "../params";
import { PerUser } from "../perUser";
import type { ServiceSession } from "../sessions/serviceSession";
import type { Subject } from "../subject";
import { seedBusyUsage } from "./busyUsage";
import { type GroupOf, priced, Usage, type Use } from "./usage";

/** 366 days of the calendar, of which one may have 25 hours. */
const LONGEST = 366 * DAY + HOUR;

const operations = defineOperations({
  "usage.Query": (service, { user_id }, params) => {
    // A missing `to` means now, and a missing `from` means as far back as a query may reach, so a
    // query with neither passes the check below.
    const to = optionalTime(params, "to") ?? service.clock.wall();
    const from = optionalTime(params, "from") ?? to - LONGEST;
    if (to - from > LONGEST) throw invalid(params, "from");

    // Read at the time of the query, so a bucket shows the session's present title, or none if the
    // session isn't found.
    const titleOf = (id: string) => service.sessions.find(user_id, id)?.record.title;
    // Each entry makes its grouping only when it is chosen. So a wrong `tz` fails a query by day,
    // but not one by model.
    const groups: { readonly [By in (typeof UsageGroupByValues)[number]]?: () => GroupOf } = {
      model:
        () =>
        ({ model }) => ({ key: model }),
      source:
        () =>
        ({ source = "session" }) => ({ key: source }),
      // `report` tells buckets apart by the whole group, not by `key` alone: two providers under
      // "subscription" give two buckets with the same key.
      credential_source:
        () =>
        ({ credential_class = "platform", provider }) => ({
          key: credential_class,
          credential_class,
          provider,
        }),
      session:
        () =>
        ({ session_id = "" }) => ({ key: session_id, title: titleOf(session_id) }),
      day: () => {
        const dayOf = dayIn(optionalText(params, "tz") ?? "UTC");
        if (!dayOf) throw invalid(params, "tz");
        return ({ at }) => ({ key: dayOf(at) });
      },
    };
    const by = optionalText(params, "group_by") ?? "model";
    // A `Map` knows only the names above. Indexing the object itself would also find inherited
    // members, such as "constructor".
    const groupOf = new Map(Object.entries(groups)).get(by)?.();
    if (!groupOf) throw invalid(params, "group_by");
    return service.usage.of(user_id).report(from, to, groupOf);
  },
});

/** Tells the date of a time in a zone, as in "2026-03-05"; nothing if there is no such zone. */
function dayIn(timeZone: string): ((at: number) => string) | undefined {
  // The constructor throws a RangeError for a zone that it doesn't know, which becomes `undefined`
  // here and an invalid `tz` in the query.
  try {
    // Swedish short dates are written year-month-day. The format is built once for a query and
    // used for each of its times.
    const format = new Intl.DateTimeFormat("sv-SE", { timeZone, dateStyle: "short" });
    return (at) => format.format(at);
  } catch {
    return undefined;
  }
}

/**
 * A source that isn't listed gives `undefined`, which `priced` treats as billed and the query
 * groups as "platform".
 */
const PAYERS: Readonly<Record<string, Use["credential_class"]>> = {
  user_subscription: "subscription",
  user_api_key: "byok",
};

/** Each turn that begins from now on adds what it used. What the scenarios tell of is in their own records. */
function countTurns({ sessions, usage, clock }: LocalService): void {
  const begun = new Set<ServiceSession>();
  sessions.listen((session, { type, payload }) => {
    const status = type === "status" ? fieldsOf(payload) : {};
    if (status.status === "turn_started") begun.add(session);
    // `delete` tells whether the session was in the set, so a completion without a start, or a
    // second one, adds nothing.
    if (status.status !== "turn_completed" || !begun.delete(session)) return;
    const { model = "", credential_source = "", subscription_provider }: Session = session.record;
    // The turn's own counts are spread first, so that the time, model, session and payer set here
    // win over fields of the same name.
    usage.of(session.ownerId).add(
      priced({
        ...(status.usage as Partial<Use>),
        at: clock.wall(),
        model,
        session_id: session.id,
        credential_class: PAYERS[credential_source],
        provider: subscription_provider,
      }),
    );
  });
}

export const usageSubject: Subject<{ usage: PerUser<Usage> }> = {
  create: () => ({ usage: new PerUser(() => new Usage()) }),
  operations,
  seed: { busy: seedBusyUsage },
  start: countTurns,
};
