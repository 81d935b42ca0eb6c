import { accountOperations } from "./account";
import { attachmentOperations } from "./attachment";
import { catalogOperations } from "./catalog";
import { connectorOperations } from "./connector";
import { machineOperations } from "./machine";
import { messagingOperations } from "./messaging";
import type { Operations } from "./operation";
import { projectOperations } from "./project";
import { scheduleOperations } from "./schedule";
import { sessionOperations } from "./session";
import { sessionChoiceOperations } from "./sessionChoices";
import { usageOperations } from "./usage";

/** What the local service can do so far. The rest of the catalogue answers that it isn't built yet. */
export const builtOperations: Operations = {
  ...accountOperations,
  ...attachmentOperations,
  ...catalogOperations,
  ...connectorOperations,
  ...machineOperations,
  ...messagingOperations,
  ...projectOperations,
  ...scheduleOperations,
  ...sessionOperations,
  ...sessionChoiceOperations,
  ...usageOperations,
};
