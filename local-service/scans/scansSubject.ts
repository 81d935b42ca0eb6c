/*
 * Offers the scans as API operations, fills the desk machine's disk for the busy scenario and lets
 * a trouble set how the next scan ends. An import refers to an earlier scan of the same user, and
 * its paths are checked against what that scan found.
 */
import { defineOperations } from "../operation";
import { invalid, list, requiredText } from "../params";
import type { Subject } from "../subject";
import { type ScanEnd, Scans } from "./scans";

const MOST_PATHS = 50;

const operations = defineOperations({
  "machine.RequestProjectScan": ({ scans, machines }, { user_id }, params) =>
    scans.begin(user_id, machines.of(user_id).get(requiredText(params, "machine_id"))),

  "machine.GetProjectScan": ({ scans }, { user_id }, params) =>
    scans.get(user_id, requiredText(params, "scan_id")).record,

  "machine.RequestProjectImport"({ scans }, { user_id }, params) {
    const scan = scans.get(user_id, requiredText(params, "scan_id"));
    const asked = list(params, "paths");
    // A scan that is pending or failed has no projects, so any import from it is refused.
    const paths = (scan.record.projects ?? []).map(({ path }) => path);
    const known = paths.filter((path) => asked.includes(path));
    // Each path asked for must match one found. A path named twice is refused too: two asked, one
    // known. Fifty paths pass, 51 don't.
    if (asked.length === 0 || asked.length > MOST_PATHS || known.length < asked.length) {
      throw invalid(params, "paths");
    }
    // The import gets the scan's own paths, in the order they were found.
    scans.import(scan, known);
  },
});

const DESK = [
  "/Users/mara/reading-room",
  "/Users/mara/bird-table",
  "/Users/mara/projects/kite-workshop",
  "/Users/mara/projects/letters-to-the-harbour-master-about-the-lighthouse-lamp",
  "/Users/mara/projects/soup-calendar",
  "/Users/mara/文档/潮汐钟外壳",
  "/Users/mara/文档/社区菜园",
  "/Volumes/Archive/2019/old-laptop/home/mara/sources/first-website-with-the-counter",
];

export const scansSubject: Subject<{ scans: Scans }> = {
  create: ({ clock, random, projects, pace }) => ({
    scans: new Scans(clock, random, projects, pace),
  }),
  operations,
  seed: {
    busy({ scans }) {
      scans.disks.set("mch_desk", DESK);
    },
  },
  troubles: {
    scan({ scans }, end: ScanEnd) {
      scans.nextEnd = end;
    },
  },
};
