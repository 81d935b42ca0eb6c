import type { Session } from "@/core/contract/session";
import { dateMsg, dayDifference, weekdayMsg } from "@/core/days";
import type { ZhEnMsg } from "@/core/pair";
import type { Translator } from "@/i18n/translator";
import { NEW_CHAT_TITLE_MSG } from "@/timeline/labels/sessionState";
import { clockHM } from "@/timeline/notices/clock";
import { parseTime } from "@/timeline/text/parseTime";

type Reader = Pick<Translator, "zhEn">;

const MINUTE = 60;
const HOUR = 60 * MINUTE;

export function titleOf(session: Session, { zhEn }: Reader): string {
  return session.title?.trim() || zhEn(NEW_CHAT_TITLE_MSG);
}

/** When something last happened, as short as a row has room for. */
export function shortTime(time: string, now: number, { zhEn }: Reader): string {
  const at = parseTime(time);
  return at === undefined ? "" : zhEn(shortTimeMsg(time, at, now));
}

function shortTimeMsg(time: string, at: number, now: number): ZhEnMsg {
  const seconds = Math.floor((now - at) / 1000);
  if (seconds < MINUTE) return { zh: "刚刚", en: "now" };
  if (seconds < HOUR) {
    const minutes = Math.floor(seconds / MINUTE);
    return { zh: `${minutes} 分钟`, en: `${minutes}m` };
  }
  const days = dayDifference(at, now);
  if (days <= 0) {
    const hours = Math.floor(seconds / HOUR);
    if (hours < 12) return { zh: `${hours} 小时`, en: `${hours}h` };
    const clock = clockHM(time) ?? "";
    return { zh: clock, en: clock };
  }
  if (days === 1) return { zh: "昨天", en: "Yesterday" };
  return days < 7 ? weekdayMsg(at) : dateMsg(at);
}
