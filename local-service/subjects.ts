import { accountsSubject } from "./accounts/accountsSubject";
import { agentSubject } from "./agent/agentSubject";
import { assistantSubject } from "./assistant/assistantSubject";
import { attachmentsSubject } from "./attachments/attachmentsSubject";
import { commandsSubject } from "./commands/commandsSubject";
import { computerSubject } from "./computer/computerSubject";
import { configurationSubject } from "./configuration/configurationSubject";
import { connectorsSubject } from "./connectors/connectorsSubject";
import { exportsSubject } from "./exports/exportsSubject";
import { importsSubject } from "./imports/importsSubject";
import { machinesSubject } from "./machines/machinesSubject";
import { modelsSubject } from "./models/modelsSubject";
import { notificationsSubject } from "./notifications/notificationsSubject";
import type { AnyOperation } from "./operation";
import { planSubject } from "./plan/planSubject";
import { pluginsSubject } from "./plugins/pluginsSubject";
import { previewsSubject } from "./previews/previewsSubject";
import { projectsSubject } from "./projects/projectsSubject";
import { realtimeSubject } from "./realtime/realtimeSubject";
import { reportsSubject } from "./reports/reportsSubject";
import { runnerSubject } from "./runner/runnerSubject";
import { scansSubject } from "./scans/scansSubject";
import { schedulesSubject } from "./schedules/schedulesSubject";
import { sessionsSubject } from "./sessions/sessionsSubject";
import { sharesSubject } from "./shares/sharesSubject";
import { sideChatsSubject } from "./sideChats/sideChatsSubject";
import { sitesSubject } from "./sites/sitesSubject";
import { joinTables } from "./subject";
import { syncSubject } from "./sync/syncSubject";
import { toolOutputsSubject } from "./toolOutputs/toolOutputsSubject";
import { uploadsSubject } from "./uploads/uploadsSubject";
import { usageSubject } from "./usage/usageSubject";
import { workspaceSubject } from "./workspace/workspaceSubject";

/**
 * All that the service consists of: its type, operations, scenarios, routes and trouble switches
 * follow from this list. Subjects are created and seeded in this order, so a new one goes last.
 */
export const subjects = [
  sitesSubject,
  accountsSubject,
  workspaceSubject,
  configurationSubject,
  planSubject,
  modelsSubject,
  usageSubject,
  machinesSubject,
  connectorsSubject,
  attachmentsSubject,
  projectsSubject,
  previewsSubject,
  sessionsSubject,
  toolOutputsSubject,
  agentSubject,
  realtimeSubject,
  schedulesSubject,
  notificationsSubject,
  pluginsSubject,
  reportsSubject,
  sideChatsSubject,
  commandsSubject,
  computerSubject,
  runnerSubject,
  syncSubject,
  uploadsSubject,
  scansSubject,
  exportsSubject,
  sharesSubject,
  assistantSubject,
  importsSubject,
] as const;

/** What the service can do so far. The rest of the catalogue answers that it isn't built yet. */
export const builtOperations = joinTables(
  subjects.map(({ operations }) => operations as Record<string, AnyOperation> | undefined),
);
