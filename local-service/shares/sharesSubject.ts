/*
 * Lets users list, create and revoke links to the sites of their projects. Creating checks the
 * request, stores a record and opens a preview that holds on to that same record. Revoking changes
 * the record in place, and the preview learns of it when it next asks whether it is closed. The
 * "busy" scenario adds records only, without opening previews for them.
 */
import { ShareScopeValues } from "@/core/contract/values/previews";
import { mara } from "../accounts/people";
import { DAY, isoTime } from "../clock";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { invalid, oneOf, requiredText, wholeNumber } from "../params";
import type { Subject } from "../subject";
import { Shares } from "./shares";

const MOST_DAYS = 30;

const operations = defineOperations({
  "preview.ListShares": ({ projects, shares }, { user_id }, params) => {
    const { record } = projects.get(user_id, requiredText(params, "project_id"));
    return { items: shares.of(record.project_id) };
  },

  /** Whoever has the link is let in, whatever its scope: these pages know no accounts. */
  "preview.CreateShare": (service, { user_id }, params, { origin }) => {
    const { projects, previews, shares, random, clock } = service;
    const { record: project, files } = projects.get(user_id, requiredText(params, "project_id"));
    const kind = oneOf(params, "kind", ["site"]);
    const scope = oneOf(params, "scope", ShareScopeValues);
    const days = wholeNumber(params, "expires_in_days", 0, 1);
    // Both ends count: 1 and 30 days are accepted.
    if (days < 1 || days > MOST_DAYS) throw invalid(params, "expires_in_days");
    const port = wholeNumber(params, "port", 0, 1);
    const projectId = project.project_id;
    // Only a port that the project's previews list can be shared.
    if (!previews.portsOf(projectId).some((one) => one.port === port)) {
      throw invalid(params, "port");
    }
    // `add` returns the very object that it stores. A copy here would leave the link open after
    // its share had been revoked.
    const share = shares.add(user_id, projectId, {
      share_id: random.id("shr"),
      kind,
      target: String(port),
      scope,
      status: "active",
      expires_at: isoTime(clock.wall() + days * DAY),
    });
    // Worked out anew at each call, so a link expires without a timer.
    const whyClosed = () => shares.whyClosed(share);
    const url = previews.open(origin, { projectId, files, port, whyClosed }, "/");
    // The address goes into a copy, which keeps it out of the stored record and so out of later
    // lists.
    return { ...share, share_url: url.href };
  },

  "preview.RevokeShare": ({ shares }, { user_id }, params) =>
    shares.revoke(user_id, requiredText(params, "share_id")),
});

/** One in each state. */
function seedBusyShares({ shares, clock }: LocalService): void {
  const days = (count: number) => isoTime(clock.wall() + count * DAY);
  // Expired three days ago unless an entry says otherwise, as the active one does.
  const site = { kind: "site", target: "5173", expires_at: days(-3) };
  const past = [
    {
      ...site,
      kind: "file",
      target: "notes/plant-names.txt",
      scope: "public",
      status: "taken_down",
    },
    { ...site, scope: "link", status: "expired" },
    { ...site, target: "6006", scope: "self", status: "revoked" },
    { ...site, kind: "local_tunnel", target: "localhost:8080", scope: "link", status: "paused" },
    { ...site, scope: "link", status: "active", expires_at: days(4.5) },
  ];
  // The ids run from `shr_1` to `shr_5`. As each is put in front of the last, the list begins with
  // `shr_5`.
  for (const [at, share] of past.entries()) {
    shares.add(mara.user_id, "prj_seeds", { share_id: `shr_${at + 1}`, ...share });
  }
}

export const sharesSubject: Subject<{ shares: Shares }> = {
  create: ({ clock }) => ({ shares: new Shares(clock) }),
  operations,
  seed: { busy: seedBusyShares },
};
