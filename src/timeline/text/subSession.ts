import { fieldsOf, jsonOf, trimmedText } from "@/core/contract/outsideData";
import type { Session } from "@/core/contract/session";
import type { ZhEnMsg } from "@/core/pair";
import type { ToolPayload } from "../payloads";
import { headOf } from "./cutText";

export const SUB_SESSION_MSG: ZhEnMsg = { zh: "子会话", en: "Sub-session" };

export type KidTone = "run" | "wait" | "bad" | "stop" | "ok";

export const KID_STATUS_MSG: Readonly<Record<KidTone, ZhEnMsg>> = {
  run: { zh: "进行中", en: "Running" },
  wait: { zh: "等你批准", en: "Needs approval" },
  bad: { zh: "失败", en: "Failed" },
  stop: { zh: "已停止", en: "Stopped" },
  ok: { zh: "已完成", en: "Done" },
};

/** A sub-session as the tool call that started it tells of it. */
export type SpawnedKid = {
  key: string;
  sessionId?: string;
  title: string;
  /** Only when the title is the client's own, for want of a better one. */
  titleMsg?: ZhEnMsg;
};

const PROMPT_TITLE_MAX = 40;

const SERVERS_SPAWN_TOOL = /(?:^|__)wb_sessions__session_spawn$/;

/** Whether a tool call starts a sub-session; agents put their server's name in front of the tool's. */
export function isSpawnTool(tool: Pick<ToolPayload, "tool">): boolean {
  const name = tool.tool ?? "";
  return name === "session_spawn" || SERVERS_SPAWN_TOOL.test(name);
}

export function spawnedKid(tool: ToolPayload): SpawnedKid {
  const output = recordOf(tool.output);
  const input = recordOf(tool.input);
  const sessionId = trimmedText(output.session_id);
  const title =
    trimmedText(output.title) ||
    trimmedText(input.title) ||
    headOf(trimmedText(input.prompt), PROMPT_TITLE_MAX);
  return {
    key: tool.tool_call_id,
    ...(sessionId && { sessionId }),
    ...(title ? { title } : { title: SUB_SESSION_MSG.zh, titleMsg: SUB_SESSION_MSG }),
  };
}

/** How a sub-session stands; null when it is gone or not known. */
export function kidStatus(
  session: Session | undefined,
): { tone: KidTone; text: string; msg: ZhEnMsg } | null {
  if (!session || session.state === "deleted") return null;
  const tone = kidTone(session);
  const msg = KID_STATUS_MSG[tone];
  return { tone, text: msg.zh, msg };
}

function kidTone(session: Session): KidTone {
  switch (session.state) {
    case "queued":
    case "starting":
    case "running":
      return "run";
    case "waiting":
      return "wait";
  }
  switch (session.last_turn_outcome) {
    case "failed":
      return "bad";
    case "stopped":
    case "interrupted":
      return "stop";
    default:
      return "ok";
  }
}

/** Some agents wrap a record in JSON more than once. */
function recordOf(value: unknown): Readonly<Record<string, unknown>> {
  let current = value;
  while (typeof current === "string") current = jsonOf(current);
  return fieldsOf(current);
}
