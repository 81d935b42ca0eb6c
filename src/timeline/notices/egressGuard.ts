import { dateMsg, isSameDay } from "@/core/days";
import { ownValue } from "@/core/ownValue";
import type { ZhEnMsg } from "@/core/pair";
import { counted } from "@/i18n/counted";
import { parseTime } from "../text/parseTime";
import { clockHM, clockMsg, twoDigits } from "./clock";

/** An address on a private network that the service kept the cloud computer from reaching. */
export type EgressTarget = {
  addr?: string;
  port?: number;
  label?: string;
  count?: number;
  first_at?: string;
  last_at?: string;
  /** Set when this is where the user's own model was said to be. */
  model_base_url?: unknown;
};

export type EgressGuardRecord = {
  kind?: string;
  reason?: string;
  scope?: string;
  targets?: readonly EgressTarget[];
  /** Further blocks that the list leaves out. */
  more?: number;
  /** Later events with the same id tell how the same notice went on. */
  notice_id?: string;
};

export type EgressMachineBlock = {
  origin?: string;
  processes?: readonly { comm?: string; unit?: string }[];
  addr?: string;
  port?: number;
  count?: number;
  last_at?: string;
};

export const EGRESS_MODEL_URL_NOTE: ZhEnMsg = {
  zh: "自定义模型地址指向内网，云主机上不能访问内网地址",
  en: "Your custom model URL points to a private network, which a cloud server can’t reach",
};

const OTHER_TARGET: ZhEnMsg = { zh: "受限地址", en: "restricted address" };

const TARGET_LABELS: Readonly<Record<string, ZhEnMsg>> = {
  metadata: { zh: "云厂商元数据", en: "cloud metadata" },
  private: { zh: "内网", en: "private network" },
  cgnat: { zh: "运营商级 NAT", en: "carrier-grade NAT" },
  link_local: { zh: "链路本地", en: "link-local" },
  platform: { zh: "云平台内部服务", en: "cloud platform service" },
  other: OTHER_TARGET,
};

/** `at` is the event's time: the last block is told with its date when that was another day. */
export function egressGuardMsg(record: EgressGuardRecord, at: string | undefined): ZhEnMsg {
  return record.kind === "not_applied" ? notAppliedMsg(record.reason) : blockedMsg(record, at);
}

export function egressGuardTotals(
  record: EgressGuardRecord,
  fallbackAt: string | undefined,
): { count: number; lastAt: string | undefined } {
  let count = record.more ?? 0;
  let lastAt: string | undefined;
  let last = Number.NEGATIVE_INFINITY;
  for (const target of record.targets ?? []) {
    count += target.count ?? 0;
    const at = parseTime(target.last_at);
    if (at !== undefined && at > last) {
      last = at;
      lastAt = target.last_at;
    }
  }
  return { count, lastAt: lastAt ?? fallbackAt };
}

/** A block that concerns the whole cloud computer, told with the process behind it. */
export function egressMachineBlockMsg(
  block: EgressMachineBlock,
  now: number = Date.now(),
): ZhEnMsg {
  const origin = originMsg(block);
  // A Chinese text that ends in a process name needs a blank before it goes on.
  const gap = /[!-~]$/.test(origin.zh) ? " " : "";
  const address = addressOf(block);
  const count = `×${block.count ?? 0}`;
  const last = clockMsg(block.last_at, now);
  return {
    zh: `${origin.zh}${gap}访问 ${address} 被拦截 ${count}${last ? `，最近 ${last.zh}` : ""}`,
    en: `${origin.en} was blocked from reaching ${address} ${count}${last ? `, last at ${last.en}` : ""}`,
  };
}

function notAppliedMsg(reason: string | undefined): ZhEnMsg {
  return {
    zh: `这台云主机的网络限制没有生效${reason ? `（${reason}）` : ""}，本轮照常进行`,
    en: `Network restrictions on this cloud server didn’t take effect${reason ? ` (${reason})` : ""}. This turn continues as usual`,
  };
}

function blockedMsg(record: EgressGuardRecord, at: string | undefined): ZhEnMsg {
  const machine = record.scope === "machine";
  const targets = record.targets ?? [];
  let zh = `${machine ? "这台云主机上" : ""}已拦截访问内网 / 元数据地址`;
  let en = `Blocked access to private or metadata addresses${machine ? " on this cloud server" : ""}`;
  if (targets.length > 0) {
    const texts = targets.map(targetMsg);
    zh += `：${texts.map((text) => text.zh).join("、")}`;
    en += `: ${texts.map((text) => text.en).join(", ")}`;
  }
  if (record.more) {
    zh += `，另有 ${record.more} 次`;
    en += `, plus ${record.more} more`;
  }
  const notes: ZhEnMsg[] = [];
  if (record.notice_id) notes.push(summaryMsg(record, at));
  if (targets.some((target) => target.model_base_url)) notes.push(EGRESS_MODEL_URL_NOTE);
  for (const note of notes) {
    zh += `。${note.zh}`;
    en += `. ${note.en}`;
  }
  return { zh, en };
}

function targetMsg(target: EgressTarget): ZhEnMsg {
  const address = addressOf(target);
  const label = ownValue(TARGET_LABELS, target.label ?? "") ?? OTHER_TARGET;
  const count = `×${target.count ?? 0}`;
  return { zh: `${address}（${label.zh}）${count}`, en: `${address} (${label.en}) ${count}` };
}

function addressOf({ addr = "", port }: { addr?: string; port?: number }): string {
  const host = addr.includes(":") ? `[${addr}]` : addr;
  return port === undefined ? host : `${host}:${port}`;
}

function summaryMsg(record: EgressGuardRecord, at: string | undefined): ZhEnMsg {
  const { count, lastAt } = egressGuardTotals(record, at);
  const when = lastBlockMsg(record, lastAt, at);
  return {
    zh: `已拦截 ${count} 次${when ? `，最近 ${when.zh}` : ""}`,
    en: `Blocked ${counted(count, "1 time", `${count} times`)}${when ? `, last at ${when.en}` : ""}`,
  };
}

/** The time alone says enough while first block, last block and notice share a day. */
function lastBlockMsg(
  record: EgressGuardRecord,
  lastAt: string | undefined,
  noticeAt: string | undefined,
): ZhEnMsg | undefined {
  const last = parseTime(lastAt);
  const clock = clockHM(lastAt);
  if (last === undefined || clock === undefined) return undefined;
  const others = [noticeAt, ...(record.targets ?? []).map((target) => target.first_at)];
  const sameDay = others.every((other) => isSameDay(parseTime(other) ?? last, last));
  if (sameDay) return { zh: clock, en: clock };
  const date = new Date(last);
  const monthDay = `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
  return { zh: `${monthDay} ${clock}`, en: `${dateMsg(last).en}, ${clock}` };
}

function originMsg({ origin, processes = [] }: EgressMachineBlock): ZhEnMsg {
  switch (origin) {
    case "background": {
      const named = processes.filter((process) => process.comm || process.unit);
      if (named.length === 0)
        return { zh: "来源未知的后台进程", en: "An unknown background process" };
      const texts = named.map(processMsg);
      return {
        zh: `后台进程 ${texts.map((text) => text.zh).join("、")}`,
        en: `Background process${named.length > 1 ? "es" : ""} ${texts.map((text) => text.en).join(", ")}`,
      };
    }
    case "container":
      return { zh: "容器", en: "A container" };
    case "unattributed":
      return {
        zh: "这台云主机上的会话（无法区分是哪一个）",
        en: "A chat on this cloud server (couldn’t tell which one)",
      };
    default:
      return { zh: "来源未知的进程", en: "An unknown process" };
  }
}

function processMsg({ comm, unit }: { comm?: string; unit?: string }): ZhEnMsg {
  if (comm && unit) return { zh: `${unit}（${comm}）`, en: `${unit} (${comm})` };
  const name = unit || comm || "";
  return { zh: name, en: name };
}
