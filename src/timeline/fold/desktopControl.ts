import type { ZhEnMsg } from "@/core/pair";

export const UNDER_A_MINUTE_MSG: ZhEnMsg = { zh: "不到 1 分钟", en: "under a minute" };

/** Whole minutes. The Chinese text begins with the blank that parts it from the words before. */
export function durationTextMsg(seconds: number): ZhEnMsg {
  if (!(seconds >= 60)) return UNDER_A_MINUTE_MSG;
  const minutes = Math.round(seconds / 60);
  return { zh: ` ${minutes} 分钟`, en: `${minutes} min` };
}

export function durationText(seconds: number): string {
  return durationTextMsg(seconds).zh;
}

/** After the user has worked on the cloud computer by hand. */
export function desktopControlNoticeMsg(seconds: number): ZhEnMsg {
  const duration = durationTextMsg(seconds);
  return {
    zh: `你在云主机上操作了${duration.zh}，Agent 不受影响`,
    en: `You used the cloud server for ${duration.en}. The agent wasn’t affected.`,
  };
}
