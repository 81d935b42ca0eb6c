import type { MessageGate, SendReply } from "@/core/contract/session";
import { type UserMessage, userPayload } from "../agent/userMessage";
import type { LocalService } from "../localService";
import type { ServiceSession } from "./serviceSession";

/** Takes a message into the log without starting on it: its sender has no plan. */
export function holdMessage(
  { sessions, random }: LocalService,
  session: ServiceSession,
  message: UserMessage & { clientMsgId: string },
): SendReply {
  const { clientMsgId } = message;
  const held = { delivery_state: "awaiting_plan" } as const;
  const gate: MessageGate = { state: "open", clientMsgId };
  const payload = userPayload({ ...message, message: held }, random);
  sessions.append(session, "message", payload, { clientMsgId });
  sessions.append(session, "status", { status: "plan_gate", plan_gate: gate });
  sessions.change(session, { gate });
  return { queued: false, delivery_state: held.delivery_state };
}
