import type { ZhEnMsg } from "@/core/pair";

/** Who resolved an approval: this user, another one, or something that acted without being asked. */
export type ApprovalAnswerer = "self" | "user" | "runner" | "local" | "system";

export type ApprovalRecord = {
  decision?: string;
  /** "session" when the answer holds for the rest of the task. */
  scope?: string;
  auto?: boolean;
  by?: ApprovalAnswerer;
  /** Its turn ended before anybody answered. */
  voided?: boolean;
};

export const APPROVAL_HEAD_MSG = {
  resolved: { zh: "已处理", en: "Resolved" },
  voided: {
    zh: "这一轮已结束，请求已失效",
    en: "This turn ended; the request is no longer active",
  },
  selfAllowTask: { zh: "你允许了本任务内的同类操作", en: "You allowed for this task" },
  selfAllow: { zh: "你允许了", en: "You allowed" },
  selfDeny: { zh: "你拒绝了", en: "You denied" },
  selfAnswer: { zh: "你回复了", en: "You replied" },
  ruleAllow: { zh: "已按本任务规则允许", en: "Allowed by this task’s rule" },
  autoDeny: { zh: "已自动拒绝", en: "Auto-denied" },
  autoAnswer: { zh: "已自动回复", en: "Auto-replied" },
  modeAllow: {
    zh: "切换权限模式后已自动允许",
    en: "Auto-allowed after the permission mode changed",
  },
  localAllowTask: {
    zh: "已在本机允许本任务内的同类操作",
    en: "Allowed similar actions for this task on this computer",
  },
  localAllow: { zh: "已在本机允许", en: "Allowed on this computer" },
  localDeny: { zh: "已在本机拒绝", en: "Denied on this computer" },
  localAnswer: { zh: "已在本机回复", en: "Replied on this computer" },
  allowTask: {
    zh: "已允许本任务内的同类操作",
    en: "Allowed similar actions for this task",
  },
  allow: { zh: "已允许", en: "Allowed" },
  deny: { zh: "已拒绝", en: "Denied" },
  answer: { zh: "已回复", en: "Replied" },
} satisfies Record<string, ZhEnMsg>;

type HeadKey = keyof typeof APPROVAL_HEAD_MSG;

/** By answerer: an allow for the whole task, another allow, a denial, any other answer. */
const HEADS: Readonly<Record<ApprovalAnswerer, readonly [HeadKey, HeadKey, HeadKey, HeadKey]>> = {
  self: ["selfAllowTask", "selfAllow", "selfDeny", "selfAnswer"],
  runner: ["ruleAllow", "ruleAllow", "autoDeny", "autoAnswer"],
  system: ["modeAllow", "modeAllow", "autoDeny", "autoAnswer"],
  local: ["localAllowTask", "localAllow", "localDeny", "localAnswer"],
  user: ["allowTask", "allow", "deny", "answer"],
};

export function approvalAnswerer(
  answeredBy: string | undefined,
  userId: string | undefined,
): ApprovalAnswerer | undefined {
  switch (answeredBy) {
    case undefined:
    case "":
      return undefined;
    case "runner":
    case "local":
    case "system":
      return answeredBy;
    default:
      return answeredBy === userId ? "self" : "user";
  }
}

/** The head of an approval that no longer waits. */
export function approvalRecordHeadMsg(record: ApprovalRecord): ZhEnMsg {
  return APPROVAL_HEAD_MSG[headKey(record)];
}

export function approvalRecordHead(record: ApprovalRecord): string {
  return approvalRecordHeadMsg(record).zh;
}

function headKey({ decision, scope, auto, by, voided }: ApprovalRecord): HeadKey {
  if (!decision) return voided ? "voided" : "resolved";
  if (decision === "allow" && auto && !by) return "ruleAllow";
  const [allowTask, allow, deny, answer] = HEADS[by ?? "user"];
  if (decision === "allow") return scope === "session" ? allowTask : allow;
  return decision === "deny" ? deny : answer;
}
