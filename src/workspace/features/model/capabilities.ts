/*
 * Holds the index of workspace features and answers what a feature id means: its title, whether a
 * card describes it, and what it needs selected. An id either has a page, with its title in
 * `FEATURE_TITLES`, or is described by its row in `CAPABILITIES`. The lookups take plain strings
 * and fall back for unknown ids instead of throwing. Titles and details are text keys, so they
 * still have to be translated where they are shown.
 */
import type { RouteName } from "@/common/navigation/routeNames";
import { ownValue } from "@/core/ownValue";
import type { IconName } from "@/design";
import { textKey } from "@/i18n/textKey";

/** Features that have a page of their own, with its title. */
const FEATURE_TITLES = {
  machines: textKey("Device management"),
  policy: textKey("Device permissions"),
  runtime: textKey("Runtime"),
  log: textKey("Execution log"),
  project: textKey("Project preview"),
  sharing: textKey("My shares"),
  export: textKey("Export project"),
  rediscover: textKey("Rediscover projects"),
} as const;

/** A feature with a page of its own. */
export type PageId = keyof typeof FEATURE_TITLES;

/** A page that works on one project. */
export type ProjectPageId = "project" | "sharing" | "export";

/** Features that work only inside a session; a card tells of each. */
type InfoId =
  | "slash"
  | "offline"
  | "subagents"
  | "queue"
  | "approvals"
  | "attachments"
  | "preview-safety"
  | "sensitive";

/**
 * `PageId` follows from the keys of `FEATURE_TITLES`, so a new title there widens this type by
 * itself. An id without a page has to be added to `InfoId` by hand.
 */
export type FeatureId = PageId | InfoId;

/**
 * One row of the index. `title` and `detail` are text keys, not translated text.
 */
export type Capability = {
  title: string;
  /** What it is good for, in one sentence. */
  detail: string;
  icon: IconName;
  /** Unique, to tell the rows apart. */
  scene: string;
  /**
   * A row leads either to a feature, by id, or straight to a named route. `Extract` keeps only
   * names that `RouteName` really has, so a row for a route that was renamed or dropped no longer
   * compiles.
   */
  target:
    | { kind: "feature"; featureId: FeatureId }
    | { kind: "route"; name: Extract<RouteName, "Computer" | "Integrations"> };
};

/**
 * `as const` keeps `kind` as the literal "feature"; widened to string it would not fit the
 * `target` union. The parameter type rejects unknown ids at compile time.
 */
const feature = (featureId: FeatureId) => ({ kind: "feature", featureId }) as const;

/**
 * The order counts, since `capabilityNumber` makes a row's number from its index: moving a row
 * renumbers those between its old and new place. Some rows have a different title from their page,
 * such as "Machines" here and "Device management" there. The tests expect 18 rows with distinct
 * scenes, so adding or removing a row means changing them too.
 */
export const CAPABILITIES: readonly Capability[] = [
  {
    title: textKey("Input and slash commands"),
    detail: textKey("Filter tools, insert a command, and see why an item is disabled."),
    icon: "code",
    scene: "up-slash",
    target: feature("slash"),
  },
  {
    title: textKey("Offline recovery"),
    detail: textKey("Pause locally when the device loses connection and resume after reconnect."),
    icon: "sync",
    scene: "cu-offline",
    target: feature("offline"),
  },
  {
    title: textKey("Machines"),
    detail: textKey("View device version, status, details, and remove a device."),
    icon: "desktop",
    scene: "mp-machines",
    target: feature("machines"),
  },
  {
    title: textKey("Machine policy"),
    detail: textKey("Keep permission limits, secret scope, and environment validation visible."),
    icon: "shield",
    scene: "mp-machine-policy",
    target: feature("policy"),
  },
  {
    title: textKey("Subagent history"),
    detail: textKey("Collapse completed subagents while keeping active work visible."),
    icon: "subagent",
    scene: "panel-subagents",
    target: feature("subagents"),
  },
  {
    title: textKey("Human assistance"),
    detail: textKey("Open a live view for an agent that needs a person to continue."),
    icon: "hand",
    scene: "cu-help",
    target: { kind: "route", name: "Computer" },
  },
  {
    title: textKey("Queue and steer"),
    detail: textKey("Choose how a message reaches a running task."),
    icon: "queue",
    scene: "cu-queue",
    target: feature("queue"),
  },
  {
    title: textKey("Approval requests"),
    detail: textKey(
      "Review multiple approvals, questions, choices, and secrets above the composer.",
    ),
    icon: "check",
    scene: "cu-multiple",
    target: feature("approvals"),
  },
  {
    title: textKey("Attachments"),
    detail: textKey("Track upload progress, retry failures, and reference local files."),
    icon: "upload",
    scene: "up-attachments",
    target: feature("attachments"),
  },
  {
    title: textKey("Preview safety"),
    detail: textKey("Prepare a secure connection and recover when the preview cannot load."),
    icon: "globe",
    scene: "preview-loading",
    target: feature("preview-safety"),
  },
  {
    title: textKey("Runtime selection"),
    detail: textKey("Choose the Tavrel, local harness, project, and permission in one place."),
    icon: "terminal",
    scene: "mp-execution",
    target: feature("runtime"),
  },
  {
    title: textKey("Plugin library"),
    detail: textKey("View the Plugins, MCP, and Skills available on the cloud computer."),
    icon: "code",
    scene: "library-cloud",
    target: { kind: "route", name: "Integrations" },
  },
  {
    title: textKey("Sensitive paths"),
    detail: textKey("Grant a single-use permission and show when it expires."),
    icon: "lock",
    scene: "mp-sensitive",
    target: feature("sensitive"),
  },
  {
    title: textKey("Execution log"),
    detail: textKey("See the selected device, stop a run, and reconnect without losing context."),
    icon: "history",
    scene: "mp-local-log",
    target: feature("log"),
  },
  {
    title: textKey("Project preview"),
    detail: textKey("Open project ports and files through the same mobile entry."),
    icon: "folder",
    scene: "mp-project",
    target: feature("project"),
  },
  {
    title: textKey("Sharing"),
    detail: textKey("Set a share scope and expiry, then copy or revoke the link."),
    icon: "share",
    scene: "mp-sharing",
    target: feature("sharing"),
  },
  {
    title: textKey("Project export"),
    detail: textKey("Confirm a package, download it, and retry expired or failed links."),
    icon: "archive",
    scene: "mp-export",
    target: feature("export"),
  },
  {
    title: textKey("Rediscover projects"),
    detail: textKey("Scan again and retry only projects that failed to import."),
    icon: "refresh",
    scene: "mp-rediscover",
    target: feature("rediscover"),
  },
];

/** "01" for the first row. */
export const capabilityNumber = (index: number): string => String(index + 1).padStart(2, "0");

/**
 * Rows that lead to a route have no feature id and never match. An id without a row gives
 * undefined, which both callers below rely on.
 */
const capabilityOf = (featureId: string) =>
  CAPABILITIES.find(({ target }) => target.kind === "feature" && target.featureId === featureId);

/**
 * The page's title wins over the row's: "machines" gives "Device management", although its row
 * says "Machines". "slash" has no page and takes its row's title, "Input and slash commands". An
 * id with neither, such as "plus", gives "Workspace".
 */
export function featureTitle(featureId: string): string {
  return (
    ownValue<string>(FEATURE_TITLES, featureId) ??
    capabilityOf(featureId)?.title ??
    textKey("Workspace")
  );
}

/** What a card tells of a feature that has no page of its own. */
export function infoCapability(featureId: string): Capability | undefined {
  // `hasOwn` looks at the object's own keys only; the `in` operator would also find inherited
  // names such as "constructor". A feature with a page gives undefined even if it has a row, and
  // so does an unknown id.
  return Object.hasOwn(FEATURE_TITLES, featureId) ? undefined : capabilityOf(featureId);
}

/**
 * Typed as plain strings so that `includes` accepts any id. `satisfies` still checks that each
 * entry is a `ProjectPageId`, but not that every such id is listed, so a new one must be added
 * here as well.
 */
const PROJECT_PAGES: readonly string[] = ["project", "sharing", "export"] satisfies ProjectPageId[];

/** The page shows one device; it lets the user choose it. */
export const needsMachine = (featureId: string): boolean =>
  featureId === "policy" || featureId === "log";

/**
 * A type guard: where it returns true, the compiler treats the id as a `ProjectPageId`.
 */
export const needsProject = (featureId: string): featureId is ProjectPageId =>
  PROJECT_PAGES.includes(featureId);

/** What a page has selected; a project's page begins with the project that it was opened for. */
export function featureState(
  featureId: string,
  state: string | undefined,
  projectId: string | undefined,
): string | undefined {
  // Uses `||`, so an empty state counts as no selection. For "export" with state "" and project
  // "prj" the result is "prj"; with state "other" it stays "other". For "policy" without a state
  // the middle part is false, and the last one turns that into undefined.
  return state || (needsProject(featureId) && projectId) || undefined;
}
