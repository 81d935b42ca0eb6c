import type { Account } from "../accounts/accounts";
import type { LocalService } from "../localService";
import { holdMessage } from "../sessions/holdMessage";
import { tellStory } from "./tellStory";

/** Somebody without the plan, whose first message is held, and whose own laptop could run it. */
export function fillWithoutPlan(service: LocalService, owner: Account): void {
  const laptop = {
    machine_id: "mch_laptop",
    name: "Ines’s laptop",
    kind: "desktop",
    platform: "linux",
    status: "online",
    capabilities: ["exec"],
  };
  service.holdings.give(owner.user_id, { machines: [laptop] });
  const fields = { session_id: "ses_held", title: "Sort the holiday photos" };
  holdMessage(service, tellStory(service, owner, [], 3, fields), {
    clientMsgId: "msg_photos",
    text: "Sort my holiday photos into one folder for each day.",
  });
}
