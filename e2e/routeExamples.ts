import type { RouteName, RouteParams } from "@/common/navigation/routeNames";

/** Routes that can't be opened without parameters. */
type Needing = {
  [Name in RouteName]: undefined extends RouteParams[Name] ? never : Name;
}[RouteName];

/**
 * What to open each screen with, so that journeys find their way to every one. The ids are those of the
 * local service's "busy".
 */
type Examples = { [Name in Needing]: readonly RouteParams[Name][] } & {
  [Name in RouteName]?: readonly RouteParams[Name][];
};

const tides = { sessionId: "ses_tides" };
const seeds = { sessionId: "ses_seeds" };

export const routeExamples: Examples = {
  // Between them they show every kind of row.
  Chat: ["tides", "fair", "newsletter", "seeds", "swap", "reading_room"].map((id) => ({
    sessionId: `ses_${id}`,
  })),
  ChatModel: [tides, undefined],
  ChatPermission: [tides, undefined],
  ChatPanel: [
    tides,
    { ...seeds, tab: "changes", focus: "site/index.html" },
    { ...seeds, tab: "files", focus: "site/photos/jar-088.png" },
    { ...seeds, tab: "preview" },
    { ...seeds, tab: "computer" },
  ],
  ChatReport: [{ ...tides, seq: 1 }],
  SideChat: [tides],
  Diff: [tides, { ...seeds, file: "site/index.html" }],
  ChatMap: [tides],
  Preview: [tides, seeds, { ...seeds, url: "http://localhost:6006/" }],
  MoveProject: [tides, { sessionId: "ses_cat" }],
  NewProject: [undefined, { step: "github" }],
  ScheduleEdit: [{ scheduleId: "sch_tides" }, { scheduleId: "sch_timer" }, undefined],
  Conflict: [{ projectId: "prj_seeds" }, undefined],
  Project: [{ projectId: "prj_seeds" }],
  SubscriptionDetail: [{ accountId: "sub_claude" }, { accountId: "sub_chatgpt_home" }],
  KeyEditor: [undefined, { byokId: "key_gateway" }, { byokId: "key_workshop" }],
  Devices: [{ machineId: "mch_desk" }, { machineId: "mch_laptop" }],
  AdminRisk: [{ mode: "first" }, { mode: "enable" }],
  Assistant: [undefined, { view: "history" }],
  ConnectorDetail: [{ connectorId: "github" }, { connectorId: "gmail" }],
  ConnectorConnect: [{ connectorId: "gitlab" }],
  WorkspaceFeature: [
    ...["machines", "runtime", "sensitive"].map((featureId) => ({ featureId })),
    { featureId: "policy", state: "mch_desk" },
    { featureId: "log", state: "mch_desk" },
    ...["project", "sharing", "export"].flatMap((featureId) => [
      { featureId },
      { featureId, projectId: "prj_seeds" },
    ]),
    { featureId: "rediscover" },
  ],
  Placeholder: [{ title: "Soon", milestone: "" }],
};

/** All that a screen is to be opened with. */
export const examplesOf = (name: RouteName): readonly RouteParams[RouteName][] =>
  routeExamples[name] ?? [undefined];
