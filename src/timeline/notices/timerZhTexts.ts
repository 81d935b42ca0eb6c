import type { ZhEnMsg } from "@/core/pair";
import { zhTexts } from "../text/zhTexts";
import { SESSION_TIMER_MSG } from "./sessionTimerTexts";
import { SESSION_TIMER_PANEL_MSG } from "./timerPanelTexts";

const { renewFailed, triggered, ev, reasons, ...timerTexts } = SESSION_TIMER_MSG;
const { entryCount, failed, done, ...panelTexts } = SESSION_TIMER_PANEL_MSG;

const pairOf = (text: string): ZhEnMsg => ({ zh: text, en: text });

/** The timers' texts in Chinese alone, which take plain texts in place of pairs. */
export const SESSION_TIMER_TEXT = {
  ...zhTexts(timerTexts),
  renewFailed: (error: string) => renewFailed(error).zh,
  triggered: (name: string) => triggered(pairOf(name)).zh,
  ev: {
    created: (name: string) => ev.created(pairOf(name)).zh,
    updated: (name: string) => ev.updated(pairOf(name)).zh,
    renewed: (name: string) => ev.renewed(pairOf(name)).zh,
    deleted: (name: string) => ev.deleted(pairOf(name)).zh,
    skipped: (name: string, reason: string) => ev.skipped(pairOf(name), pairOf(reason)).zh,
    expiring: (name: string, time: string) => ev.expiring(pairOf(name), pairOf(time)).zh,
    expired: (name: string) => ev.expired(pairOf(name)).zh,
    cancelled: (name: string, reason: string) => ev.cancelled(pairOf(name), pairOf(reason)).zh,
    failed: (name: string, reason: string) => ev.failed(pairOf(name), pairOf(reason)).zh,
  },
  reasons: zhTexts(reasons),
};

export const SESSION_TIMER_PANEL_TEXT = {
  ...zhTexts(panelTexts),
  entryCount: (count: number) => entryCount(count).zh,
  failed: (action: string, error: string) => failed(pairOf(action), error).zh,
  done: zhTexts(done),
};
