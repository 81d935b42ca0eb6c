/*
 * Puts a time into words in two ways: as the span that has passed, and as the heading of its
 * calendar day. Both give Chinese and English together, and the short forms pick the Chinese.
 */
import { dateMsg, dayDifference } from "@/core/days";
import type { ZhEnMsg } from "@/core/pair";
import { parseTime } from "../text/parseTime";

/**
 * These units are in seconds, unlike the times, which are in milliseconds.
 */
const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** How long ago something was; the date once that is a week or more. */
export function agoMsg(time: string | undefined, now: number = Date.now()): ZhEnMsg {
  const at = parseTime(time);
  if (at === undefined) return { zh: "", en: "" };
  // Rounded before the comparisons, so 59.5 seconds become 60 and read as a minute. Future times
  // turn negative and read as "Just now".
  const seconds = Math.round((now - at) / 1000);
  if (seconds < MINUTE) return { zh: "刚刚", en: "Just now" };
  if (seconds < HOUR) {
    const minutes = Math.floor(seconds / MINUTE);
    return { zh: `${minutes} 分钟前`, en: `${minutes} min ago` };
  }
  if (seconds < DAY) {
    const hours = Math.floor(seconds / HOUR);
    return { zh: `${hours} 小时前`, en: `${hours} hr ago` };
  }
  const days = Math.floor(seconds / DAY);
  return days < 7 ? { zh: `${days} 天前`, en: `${days}d ago` } : dateMsg(at);
}

export function ago(time: string | undefined, now?: number): string {
  return agoMsg(time, now).zh;
}

/** The heading of the day that a time falls in. */
export function dayGroupMsg(time: string | undefined, now: number = Date.now()): ZhEnMsg {
  const at = parseTime(time);
  if (at === undefined) return { zh: "更早", en: "Earlier" };
  const days = dayDifference(at, now);
  // Days still to come fall under today as well.
  if (days <= 0) return { zh: "今天", en: "Today" };
  return days === 1 ? { zh: "昨天", en: "Yesterday" } : dateMsg(at);
}

export function dayGroup(time: string | undefined, now?: number): string {
  return dayGroupMsg(time, now).zh;
}
