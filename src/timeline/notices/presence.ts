import type { Session } from "@/core/contract/session";
import type { ZhEnMsg } from "@/core/pair";
import type { RunnerPresence } from "@/core/realtime/runnerPresence";
import { clockHM } from "./clock";

export const PRESENCE_RECONNECTED_WAITING_MSG: ZhEnMsg = {
  zh: "网页已连上，云主机还在恢复",
  en: "Reconnected. Your cloud server is still recovering",
};

/** Whether the agent itself, not its tools, runs on a cloud computer; records that don't say so do. */
export function runsOnCloudRunner(session: Session): boolean {
  return (session.control_side || session.run_location || "cloud") === "cloud";
}

/** While this holds, a recovery that the log tells of is not to be believed yet. */
export function presenceBlocksRecovered(presence: RunnerPresence): boolean {
  return presence.supported && presence.state === "unresponsive";
}

export function presenceUnresponsiveMsg(since?: string): ZhEnMsg {
  const time = clockHM(since);
  return time
    ? {
        zh: `云主机从 ${time} 起没有响应，可能太忙，恢复后会自动继续`,
        en: `Your cloud server hasn’t responded since ${time} (it may be busy). Work continues automatically once it’s back`,
      }
    : {
        zh: "云主机没有响应，可能太忙，恢复后会自动继续",
        en: "Your cloud server isn’t responding (it may be busy). Work continues automatically once it’s back",
      };
}

export function presenceNoticeMsg(presence: RunnerPresence): ZhEnMsg | undefined {
  if (!presenceBlocksRecovered(presence)) return undefined;
  const msg = presenceUnresponsiveMsg(presence.since);
  if (!presence.viaReconnect) return msg;
  const reconnected = PRESENCE_RECONNECTED_WAITING_MSG;
  return { zh: `${reconnected.zh}：${msg.zh}`, en: `${reconnected.en}. ${msg.en}` };
}
