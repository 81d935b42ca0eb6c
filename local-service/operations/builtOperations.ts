import { accountOperations } from "./account";
import { messagingOperations } from "./messaging";
import type { Operations } from "./operation";
import { projectOperations } from "./project";
import { sessionOperations } from "./session";

/** What the local service can do so far. The rest of the catalogue answers that it isn't built yet. */
export const builtOperations: Operations = {
  ...accountOperations,
  ...messagingOperations,
  ...projectOperations,
  ...sessionOperations,
};
