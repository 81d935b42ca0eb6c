import type { MessageGate, SendReply } from "@/core/contract/session";
import { titleOf, type UserMessage, userPayload } from "../agent/userMessage";
import type { LocalService } from "../localService";
import type { ServiceSession } from "./serviceSession";

/** Whether a message to this session has to wait for the plan. */
export const mustWait = ({ plan }: LocalService, { ownerId, record }: ServiceSession): boolean =>
  record.gate !== undefined ||
  (plan.of(ownerId).state === "pending" && record.tool_exec_site === "cloud");

/** Takes a message into the log without starting on it, until its sender has a plan that runs. */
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
  session.held.push(message);
  sessions.change(session, { gate, title: session.record.title || titleOf(message.text) });
  return { queued: false, delivery_state: held.delivery_state };
}

/** The plan runs: the agent starts on what was held for it, in order. */
export function releaseHeldMessages({ sessions, agent }: LocalService, userId: string): void {
  for (const session of sessions.ownedBy(userId)) {
    if (!session.record.gate) continue;
    const client_msg_ids = session.held.map(({ clientMsgId }) => clientMsgId);
    const plan_gate = { state: "cleared", client_msg_ids };
    sessions.append(session, "status", { status: "plan_gate", plan_gate });
    sessions.change(session, { gate: undefined });
    agent.goOn(session);
  }
}
